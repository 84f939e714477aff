/*
 * Pushes hand-made events into SDL's queue and checks what a window in memory makes of them in an
 * InputState. A Read takes up what was pushed before it, so the order of pushing and reading
 * matters. The last Read shows that touches and typed text are gone with the new frame, and a
 * released key with its event.
 */
#include "engine/window/desktop_window.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include <functional>

#include "engine/window/test_events.h"
#include "engine/window/typed_keys.h"

namespace {
void Push(const std::function<void(SDL_Event&)>& fill) {
  SDL_Event event{};
  fill(event);
  SDL_PushEvent(&event);
}

// Fills the button part of the event, so it fits only button events.
void PushMouse(uint32_t type, int32_t x, int32_t y) {
  Push([&](SDL_Event& event) {
    event.type = type;
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = x;
    event.button.y = y;
  });
}
}  // namespace

TEST(DesktopWindow, TurnsEventsIntoInput) {
  DesktopWindow window("test", 200, 100, DesktopWindow::Place::Memory);
  InputState input;
  window.Read(input);
  EXPECT_EQ(input.ScreenSize, (Vec2{200, 100}));

  // The mouse clicks within one frame, and a key stays down.
  PushMouse(SDL_MOUSEBUTTONDOWN, 10, 20);
  PushMouse(SDL_MOUSEBUTTONUP, 10, 20);
  PushKey(SDL_KEYDOWN, SDLK_LEFT);
  PushText("中");
  window.Read(input);
  ASSERT_EQ(input.Touches.size(), 2u);
  EXPECT_EQ(input.Touches[0].What, Touch::Phase::Began);
  // SDL counts y from the top, InputState from the bottom: 100 - 20 = 80.
  EXPECT_EQ(input.Touches[0].At, (Vec2{10, 80}));
  EXPECT_EQ(input.Touches[1].What, Touch::Phase::Ended);
  EXPECT_TRUE(input.WasPressed(Key::Left));
  EXPECT_EQ(input.Horizontal(), -1);
  EXPECT_EQ(input.Typed, std::string(1, typed::kLeft) + "中");

  PushKey(SDL_KEYUP, SDLK_LEFT);
  Push([](SDL_Event& event) { event.type = SDL_QUIT; });
  window.Read(input);
  EXPECT_TRUE(input.Touches.empty());
  EXPECT_TRUE(input.Typed.empty());
  EXPECT_EQ(input.Horizontal(), 0);
  EXPECT_TRUE(input.Quit);
}
