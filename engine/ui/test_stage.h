// For tests of what is seen and tapped: a screen, a canvas, and layouts written in the test.
#pragma once

#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "engine/layout/layouts.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"
#include "engine/ui/parts.h"
#include "engine/ui/pointer.h"
#include "engine/ui/screen.h"
#include "engine/ui/sorting_layer.h"
#include "engine/ui/stage.h"

struct TestStage : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    RegisterUiParts();
    Screen::SetSize({750, 1334});
    Root = new Node("Root");
    Root->Add<Canvas>();
    Root->EnterScene();
  }
  void TearDown() override {
    Scene::Clear();
    FreeDestroyed();
  }

  Node& Show(std::string_view path) {
    Node* made = Layouts::Find(path)->Clone(Root);
    Stage::Draw();
    return *made;
  }

  Node* Root = nullptr;
  // Writes down what a test's delegates are called with.
  struct Hearing : Object {
    std::string Heard;
  } Ear;
};
