#include "features/challenges/mini_game/sprites_animation.h"

#include <algorithm>
#include <map>

#include "base/text.h"
#include "engine/frame/clock.h"
#include "engine/pictures/picture_names.h"
#include "engine/scene/node.h"
#include "engine/ui/image.h"
#include "engine/ui/sprite.h"

namespace MiniGame_10 {

static int32_t FrameNumber(std::string_view name) {
  int32_t number = 0;
  ParseNumber(name.substr(name.rfind('_') + 1), number);
  return number;
}

// Monsters come by the dozen and ask for the same pictures, so all pictures are looked through once for each kind.
static const std::vector<std::string>& FramesOf(const std::string& atlas, const std::string& part) {
  static std::map<std::pair<std::string, std::string>, std::vector<std::string>> known;
  const auto [found, isNew] = known.try_emplace(std::pair(atlas, part));
  std::vector<std::string>& frames = found->second;
  if (!isNew) return frames;
  frames = PictureNames(atlas);
  std::erase_if(frames, [&](const std::string& name) { return name.find(part) == name.npos; });
  std::ranges::stable_sort(frames, {}, FrameNumber);
  return frames;
}

void SpritesAnimation::Load(const std::string& atlas, const std::string& part) {
  m_frames = FramesOf(atlas, part);
  m_currentFrame = 0;
}

void SpritesAnimation::Show() {
  if (m_currentFrame >= m_frames.size()) return;
  const std::string& frame = m_frames[m_currentFrame];
  if (auto* sprite = GetNode()->Get<Sprite>()) sprite->SetSprite(frame);
  if (auto* image = GetNode()->Get<Image>()) image->SetSprite(frame);
}

void SpritesAnimation::ShowPlant(const PlantData& plant) {
  constexpr int32_t kOneLook = 2;
  const std::string level = plant.PlantType == kOneLook ? "" : std::to_string(plant.PlantLevel);
  Load(std::to_string(plant.PlantID) + "_", level + "-idle");
  Show();
}

void SpritesAnimation::ShowMonster(int32_t monsterID) {
  m_monster = monsterID;
  PlayAnimation(AnimationType::Run, true);
  Show();
}

void SpritesAnimation::ShowIdle(int32_t monsterID) {
  m_monster = monsterID;
  PlayAnimation(AnimationType::Idle, true);
  Show();
  if (auto* image = GetNode()->Get<Image>()) image->SetNativeSize();
}

void SpritesAnimation::PlayAnimation(AnimationType type, bool isLoop, Delegate<void()> onComplete) {
  constexpr const char* kParts[] = {"-idle", "-run", "-death"};
  Load(std::to_string(m_monster) + "-", kParts[static_cast<size_t>(type)]);
  m_isLoop = isLoop;
  m_onComplete = std::move(onComplete);
  if (m_frames.empty()) m_onComplete();
}

void SpritesAnimation::OnEnable() {
  if (Effect.empty()) return;
  Load(Effect, "");
  m_timer = 0;
  Show();
}

// The animation goes on by one picture at most, however long a frame of the game was.
void SpritesAnimation::Update() {
  constexpr float kSeconds = 0.1f;
  if (m_frames.empty()) return;
  m_timer += Clock::Delta();
  if (m_timer < kSeconds) return;
  m_timer -= kSeconds;
  if (++m_currentFrame >= m_frames.size()) {
    m_currentFrame = m_isLoop ? 0 : m_frames.size() - 1;
    if (!m_isLoop) m_onComplete();
  }
  Show();
}

}  // namespace MiniGame_10
