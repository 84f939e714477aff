// What developers and testers see of the running program: the frame rate.
#pragma once

#include <string>

#include "core/singleton/logic_sys.h"
#include "engine/scene/node.h"

class Text;
struct PointerEvent;

class DebugSys : public BaseLogicSys<DebugSys> {
 public:
  // Opens by itself unless the package hides it, and stays until the program ends.
  bool OnInit() override;
  void OnUpdate() override;
  void OpenFpsPannel();

 private:
  void Drag(const PointerEvent& event);
  std::string Sample();

  Handle<Node> m_panel;
  Handle<Text> m_text;
  std::string m_sample;
  float m_accum = 0;  // unscaled seconds since the last sample
  int32_t m_frames = 0;
  float m_wait = 0;  // game time until the next one
};
