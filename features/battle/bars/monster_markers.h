// What floats beside single monsters: the plants that one has stolen, and how long a wave may take.
#pragma once

#include <vector>

#include "battle/actor/monster_entity.h"
#include "features/battle/bars/battle_bars_ui.h"
#include "features/battle/bars/over_actor.h"

struct MonsterStealingItem : Bound<MonsterStealingItem, MonsterStealingItemView, UIWindowWidget> {
  void Init(const BattleCore::PlantCreateParam& plant, float stealingTime);
  void UpdateTime(float time);

 private:
  float m_stealingTime = 0;
  int32_t m_second = -1;  // the second that is shown
};

// Shown until the monster has brought its plants away, or gives them back by dying.
struct MonsterStealingUI : OverActor<MonsterStealingUI, MonsterStealingUIView> {
  bool IsDie() const;
  void InitData(GameActor& actor);
  void Refresh();

 private:
  const BattleCore::MonsterEntity& Thief() const;

  std::vector<Handle<MonsterStealingItem>> m_stealingPlantItem;
};

struct MonsterLimitClockUI : OverActor<MonsterLimitClockUI, MonsterLimitClockUIView> {
  void InitData(GameActor& actor) { m_gameActor = &actor; }
  void Refresh();

 private:
  int32_t m_second = -1;  // the second that is shown
};
