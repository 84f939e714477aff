// A brick of the treasure hunt: whole, broken with what it hid, or the door to the next floor.
#pragma once

#include "features/events/treasure_hunt/treasure_hunt_ui.h"
#include "ui/item/reward_item.h"
#include "ui/look/animation_helper.h"
#include "ui/window/ui_event_item.h"

struct BrickItem : Bound<BrickItem, BrickItemView, UIEventItem<BrickItem>> {
  void OnClickBrickBtn() { MainClickAction()(this); }

  void InitData(uint32_t pattern, float scale);  // the brick is whole
  void InitData(const Ref<net::CSBootyAwardItem>& award);
  void InitDoor();

  bool IsDoor() const { return m_isShowDoor; }
  // True once the brick has shown what it hid; not for a door that was there from the beginning.
  bool AlreadyLottery() const { return m_isAlreadyLottery; }

  // The brick falls apart; `onEnd` comes when that was seen. The second type of reward is the better one.
  void PlayEffectByLottery(uint8_t rewardType, Delegate<void()> onEnd);
  void PlayAllLeftoverEffect(Delegate<void()> onEnd);

 private:
  void ShowBroken();
  void Fade(float seconds);
  void EndAfter(float seconds, Delegate<void()> onEnd);

  uint32_t m_pattern = 1;
  bool m_isShowDoor = false;
  bool m_isAlreadyLottery = false;
  Handle<RewardItem> m_reward;  // made when there is something to show
  Handle<UIEffectGo> m_dust, m_usual, m_better, m_door;
  Handle<GameTimer> m_gameTimer;
  AnimationHelper m_animationHelper;
};
