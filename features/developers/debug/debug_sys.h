// What developers and testers see of the running program: the frame rate, and whatever is drawn over the screen.
#pragma once

#include <string>

#include "base/debug_info.h"
#include "core/singleton/logic_sys.h"
#include "engine/ui/graphic.h"

class DrawList;
class Gizmoz;
class Text;
struct PointerEvent;

// A layer over the whole screen. Whoever draws there hears m_onGui in each frame.
class DebugOnGuiBehaviour : public Drawable {
 public:
  Event<DebugOnGuiBehaviour&> m_onGui;
  void DrawLine(Vec3 from, Vec3 to, Color color);  // places of the battle; only while m_onGui runs
  void Draw(const Spot& spot) override;

 private:
  DrawList* m_list = nullptr;
};

// What is known of an actor, on its node. While "$gizmos" draws over the battle, it may add lines of its own:
// always, and when the pointer is on the actor.
class ActorDebugerBehaviour : public Component, public DebugInfo {
 public:
  Event<Gizmoz&> m_onGizmos, m_onGizmosSelect;
};

// Marks a window's node for developers who look for faults.
class UIDebugBehaviour : public Component {
 public:
  static void AddUIDebug(Node& node) { node.GetOrAdd<UIDebugBehaviour>(); }
};

class DebugSys : public BaseLogicSys<DebugSys> {
 public:
  // Opens by itself unless the package hides it, and stays until the program ends.
  bool OnInit() override;
  void OnUpdate() override;
  void OpenFpsPannel();
  // At the end of each sample from the next one on.
  void SetCustomShowText(std::string text) { m_customText = std::move(text); }

  // All debug pieces stand below it. Made when it is first needed; none without its layout.
  Handle<Node> GetDebugGo();
  Handle<DebugOnGuiBehaviour> GetOnGuiBehaviour();

 private:
  void Drag(const PointerEvent& event);
  std::string Sample();

  Handle<Node> m_debugGo;
  Handle<Node> m_panel;
  Handle<Text> m_text;
  std::string m_sample, m_customText;
  float m_accum = 0;  // unscaled seconds since the last sample
  int32_t m_frames = 0;
  float m_wait = 0;  // game time until the next one
};
