#include "engine/effects/main_button.h"

#include <cmath>
#include <numbers>

#include "engine/draw/shapes.h"
#include "engine/frame/clock.h"
#include "engine/ui/stage.h"

namespace {
constexpr double kBreath = 2;  // seconds
constexpr float kGrows = 0.03f;
constexpr double kLightEvery = 4;
constexpr double kLightTakes = 0.7;
constexpr Margins kFace{4, 4, 4, 10};  // how far its face lies from a button's edges: within line and lip
}  // namespace

void MainButton::Awake() {
  m_button = GetNode()->Get<Control>();
  Node* light = new Node("Light", GetNode());
  Rect& rect = light->AddRect();
  rect.AnchorMin = {0, 0};
  rect.AnchorMax = {1, 1};
  rect.SizeDelta = {0, 0};
  light->SetIndex(0);
  light->Add<ButtonLight>();
}

void MainButton::Change(Spot& spot) {
  if (m_button && !m_button->IsInteractable()) return;
  double turn = Clock::UnscaledTime() / kBreath * 2 * std::numbers::pi;
  float grown = kGrows * 0.5f * static_cast<float>(1 - std::cos(turn));
  // Grows around the middle of the button, wherever its pivot is.
  Vec2 middle = spot.Box().Center();
  spot.World.origin = spot.World.origin - spot.World.Direction(middle) * grown;
  spot.World.x = spot.World.x * (1 + grown);
  spot.World.y = spot.World.y * (1 + grown);
}

void ButtonLight::Draw(const Spot& spot) {
  double now = std::fmod(Clock::UnscaledTime(), kLightEvery) / kLightTakes;
  if (now >= 1 || !spot.Interactable) return;
  static const Picture& light = Pictures::Find("glint");
  float part = static_cast<float>(now);
  Area face = spot.Box();
  face.Min = face.Min + Vec2{kFace.Left, kFace.Bottom};
  face.Max = face.Max - Vec2{kFace.Right, kFace.Top};
  float width = face.Size().y;
  float left = face.Min.x - width + (face.Size().x + width) * part;
  Look look;
  look.Clipped = true;
  look.Clip = spot.Bounds(face);
  // The light is weak at the ends, where the button is round.
  float strength = std::sin(part * std::numbers::pi_v<float>) * spot.Alpha;
  Color tint{255, 255, 255, static_cast<uint8_t>(strength * 255)};
  DrawPicture(Stage::Begin(spot, look), light, {{left, face.Min.y}, {left + width, face.Max.y}}, {.Tint = tint});
}
