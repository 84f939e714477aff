// For tests of windows: a screen, a running user interface, frames, and errors that can be looked at.
#pragma once

#include "core/resources/resources_imp.h"
#include "core/singleton/behaviour_single_system.h"
#include "core/time/game_time.h"
#include "engine/frame/frame.h"
#include "engine/ui/pointer.h"
#include "engine/ui/test_stage.h"
#include "engine/ui/text.h"
#include "ui/window/layout_parts.h"
#include "ui/window/ui_sys.h"

struct TestUI : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    console::OnMessage.Add<&TestUI::Hear>(this);
    Screen::SetSize({750, 1334});
    Stage::Open();
    RegisterLayoutParts();
    static auto* const resources = new ResourcesImp;  // for the whole run
    VqResources::RegistImp(resources);
    Layouts::AddFolder("ui");
    Frame::OnInput.Add<&TestUI::Tick>(this);
    static const bool started = UISys::Instance().OnInit();
    ASSERT_TRUE(started);
  }
  void TearDown() override {
    UISys::Mgr().CloseAllWindow(true);
    FreeDestroyed();
    Frame::OnInput.Remove<&TestUI::Tick>(this);
    console::OnMessage.Remove<&TestUI::Hear>(this);
    EXPECT_EQ(Exceptions, "");
  }

  static UIManager& Mgr() { return UISys::Mgr(); }
  static void Run(float seconds) {
    for (float rest = seconds; rest > 0; rest -= 0.05f) Frame::Run(0.05f);
  }

  // What a text says, by a path as for Pointer::Tap; empty while it is hidden.
  static std::string Read(std::string_view path) {
    const Node& node = Pointer::Find(path);
    return node.Active() ? node.Get<Text>()->GetText() : "";
  }

  std::string Exceptions;

 private:
  void Tick() {
    GameTime::StartFrame();
    BehaviourSingleSystem::Instance().OnUpdate();
    UISys::Instance().OnUpdate();
  }
  void Hear(ConsoleKind kind, const std::string& message, const std::string&) {
    if (kind == ConsoleKind::Exception) Exceptions += message + "\n";
  }
};
