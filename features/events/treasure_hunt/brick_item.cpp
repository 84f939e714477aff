/*
 * Shows one brick in its states and plays its breaking. The two InitData methods and InitDoor set
 * a state at once, while the Play methods start effects and call back when their time is over;
 * they don't fill in the reward, which the caller does afterwards.
 */
#include "features/events/treasure_hunt/brick_item.h"

#include "base/format.h"
#include "engine/ui/canvas.h"
#include "proto/item.h"
#include "ui/button/ui_button.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"

// The pattern is kept for ShowBroken: with 2 the whole brick is lymb_gz_wwj02 and the broken one
// lymb_gz_ywj02.
void BrickItem::InitData(uint32_t pattern, float scale) {
  m_pattern = pattern;
  m_isShowDoor = m_isAlreadyLottery = false;
  m_tfScaled->Scale = {scale, scale, 1};
  // A fade may still run or have left the brick invisible, so it is stopped before the alpha is
  // set back.
  m_animationHelper.DestoryAnimation();
  m_btnBrick->GetNode()->Get<CanvasGroup>()->Alpha = 1;
  UISpriteHelper::SetSprite(m_btnBrick->GetNode()->Get<Image>(), Format("lymb_gz_wwj0{0}", pattern));
  m_tfReward->SetActive(false);
  m_goNextText->SetActive(false);
  if (m_door) m_door->SetActive(false);
}
void BrickItem::ShowBroken() {
  m_animationHelper.DestoryAnimation();
  m_btnBrick->GetNode()->Get<CanvasGroup>()->Alpha = 1;
  UISpriteHelper::SetSprite(m_btnBrick->GetNode()->Get<Image>(), Format("lymb_gz_ywj0{0}", m_pattern));
}
// Without an award the brick stays as it is.
void BrickItem::InitData(const Ref<net::CSBootyAwardItem>& award) {
  if (!award) return;
  m_isShowDoor = false;
  m_isAlreadyLottery = true;
  ShowBroken();
  if (!m_reward) m_reward = CreateWidgetByType<RewardItem>(m_tfReward);
  m_tfReward->SetActive(true);
  m_reward->InitItem(award);
  m_reward->SetNumStr(Format("x{0}", award->AwardItemCnt));
}
// Leaves m_isAlreadyLottery alone, so a brick that was drawn before it became the door still
// counts as drawn.
void BrickItem::InitDoor() {
  constexpr uint32_t kDoor = 584;
  m_isShowDoor = true;
  ShowBroken();
  m_tfReward->SetActive(false);
  m_goNextText->SetActive(true);
  Replay(m_door, kDoor, m_tfEffectRoot);
}

void BrickItem::PlayEffectByLottery(uint8_t rewardType, Delegate<void()> onEnd) {
  constexpr uint32_t kDust = 581, kUsual = 582, kBetter = 583;
  constexpr int32_t kUsualSound = 291, kBetterSound = 292;
  const bool isUsual = rewardType == 1;
  Replay(m_dust, kDust, m_tfEffectRoot);
  if (isUsual) Replay(m_usual, kUsual, m_tfEffectRoot);
  if (rewardType == 2) Replay(m_better, kBetter, m_tfEffectRoot);
  if (isUsual || rewardType == 2) UIButton::PlaySound(isUsual ? kUsualSound : kBetterSound);
  // Must come before Fade, because ShowBroken stops the running animation.
  ShowBroken();
  Fade(isUsual ? 0.5f : 1.4f);
  // For type 1 the delay of 0.3 and the fade of 0.5 seconds add up to these 0.8.
  EndAfter(isUsual ? 0.8f : 1.4f, std::move(onEnd));
}
void BrickItem::Fade(float seconds) {
  constexpr float kDelay = 0.3f;
  m_animationHelper.FadeAnimation(m_btnBrick->GetNode(), kDelay, seconds, 1, 0);
}
void BrickItem::PlayAllLeftoverEffect(Delegate<void()> onEnd) {
  constexpr uint32_t kDust = 581, kUsual = 582;
  constexpr int32_t kSound = 291;
  constexpr float kSeen = 0.8f;
  Replay(m_dust, kDust, m_tfEffectRoot);
  Replay(m_usual, kUsual, m_tfEffectRoot);
  UIButton::PlaySound(kSound);
  ShowBroken();
  EndAfter(kSeen, std::move(onEnd));
}
void BrickItem::EndAfter(float seconds, Delegate<void()> onEnd) {
  // A brick has one timer: a new effect replaces the wait of the former one.
  EndTimer(m_gameTimer);
  m_gameTimer = After("CatacombsTreasureUI_lottery", seconds, [this, onEnd = std::move(onEnd)] {
    // The bursts go: they would begin again when the player comes back to the page.
    for (const auto& burst : {m_dust, m_usual, m_better}) {
      if (burst) burst->SetActive(false);
    }
    // Called after the bursts are hidden, so that effects it starts on this brick stay visible.
    onEnd();
  });
}
