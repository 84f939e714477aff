#include "client/battle/place/camera_mgr.h"

#include <algorithm>
#include <cmath>

#include "core/time/game_time.h"
#include "engine/ui/screen.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"

namespace {

constexpr float kDesignAspect = 750.0f / 1334;
constexpr float kDesignHeight = 1334;
constexpr float kUnitsPerPixel = 0.01f;
constexpr float kFollowTime = 0.2f, kMostBehind = 0.5f;

// One step of a critically damped spring that pulls `value` to 0.
float Damped(float value, float& speed, float seconds) {
  const float pull = 2 / kFollowTime, x = pull * seconds;
  const float left = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  const float push = (speed + pull * value) * seconds;
  speed = (speed - pull * push) * left;
  return (value + push) * left;
}

}  // namespace

float CameraMgr::Easing::Now() {
  const float part = Seconds == 0 ? 1 : static_cast<float>(GameTime::time - Begin) / Seconds;
  if (part >= 1) {
    Seconds = -1;
    return To;
  }
  const float t = std::max(part, 0.0f), smooth = t * t * (3 - 2 * t);
  return smooth * To + (1 - smooth) * From;
}

CameraMgr::~CameraMgr() {
  GameEvent::RemoveListener<&CameraMgr::OnDesignSceneChange>(ICommUI_Event::DesignSceneChange, this);
}

void CameraMgr::Init(Handle<Node> root) {
  m_root = root;
  const std::vector<Camera*> cameras = root ? root->GetAll<Camera>() : std::vector<Camera*>();
  if (!cameras.empty()) m_cam = cameras.front();
  OnDesignSceneChange();
  if (m_root) {
    m_home = m_root->Position();
    m_root->SetActive(false);
  }
  GameEvent::AddListener<&CameraMgr::OnDesignSceneChange>(ICommUI_Event::DesignSceneChange, this);
}

// On narrow screens the camera shows more of the height, so that the whole width fits.
void CameraMgr::OnDesignSceneChange() {
  const Vec2 screen = Screen::Size();
  m_baseSize = Camera::kDesignHalfHeight * std::max(kDesignAspect / (screen.x / screen.y), 1.0f);
  if (m_cam) m_cam->HalfHeight = m_baseSize;
  SetBkgHeight(m_bkgHeight);
}

void CameraMgr::OnEnterBattle() {
  if (!m_cam) return;
  m_root->SetActive(true);
  // In the last battle the camera may have followed its hero.
  m_root->SetPosition(m_home);
  m_controllActor = nullptr;
  m_followSpeed = 0;
  SetOrthographicSize(m_baseSize, -1);
  m_cam->GetNode()->SetPosition({});
  m_height.Seconds = -1;
}

void CameraMgr::OnLeaveBattle() {
  if (!m_cam) return;
  m_root->SetActive(false);
  m_bkgHeight = 0;
}

void CameraMgr::SetOrthographicSize(float size, float seconds) {
  if (!m_cam || std::abs(m_cam->HalfHeight - size) <= 0.001f) return;
  m_size = {m_cam->HalfHeight, size, seconds, GameTime::time};
  if (seconds < 0) m_cam->HalfHeight = size;
}

void CameraMgr::SetPosY(float offset, float seconds) {
  m_height = {0, m_baseSize - Camera::kDesignHalfHeight + offset, seconds, GameTime::time};
}

void CameraMgr::SetBkgHeight(int32_t pixels) {
  if (pixels == 0) return;
  m_bkgHeight = pixels;
  SetPosY(((kDesignHeight - static_cast<float>(pixels)) * 0.5f - m_rise) * kUnitsPerPixel, 0);
}

void CameraMgr::SetRise(float pixels) {
  m_rise = pixels;
  SetBkgHeight(m_bkgHeight);
}

void CameraMgr::UpdateCamera() {
  if (m_cam && m_size.Seconds >= 0) m_cam->HalfHeight = m_size.Now();
  if (m_cam && m_height.Seconds >= 0) m_cam->GetNode()->SetPosition({0, m_height.Now(), 0});
  FollowActor();
}

// Follows the hero in depth only, and never far behind him.
void CameraMgr::FollowActor() {
  if (!m_root || !m_controllActor) return;
  Vec3 place = m_root->WorldPosition();
  const float actor = m_controllActor->WorldPosition().z;
  const float behind = Damped(place.z - actor, m_followSpeed, GameTime::deltaTime);
  place.z = actor + std::clamp(behind, -kMostBehind, kMostBehind);
  m_root->SetWorldPosition(place);
}
