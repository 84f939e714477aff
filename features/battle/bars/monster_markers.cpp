/*
 * Keeps two kinds of marker beside a monster: icons of stolen plants with a countdown, and a clock
 * for a wave's time limit. Neither counts by itself; each Refresh reads the time left from the
 * monster entity and writes a text only when the whole second has changed. A marker hides itself
 * as soon as its IsDie holds.
 */
#include "features/battle/bars/monster_markers.h"

#include "base/format.h"
#include "config/rows/plant_display.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/time_util.h"

using BattleCore::FP;
using BattleCore::MonsterEntity;

namespace {
float HeightOf(const GameActor& actor) { return actor.Entity().ConfigData.RuntimeCapusHeight.AsFloat(); }
}  // namespace

void MonsterStealingItem::Init(const BattleCore::PlantCreateParam& plant, float stealingTime) {
  m_stealingTime = stealingTime;
  const auto view = PlantTables().GetPlantViewConfig(plant.m_plantID);
  if (view) {
    // Merge level 1 is entry 0. With three entries, levels 0 and 4 give -1 and 3, which are out of
    // range, so the first entry's icon is taken.
    const int32_t level = plant.m_mergeLv - 1;
    const bool isKnown = level >= 0 && level < view->ViewInfo.Count();
    m_imgIcon->SetSprite(view->ViewInfo[static_cast<size_t>(isKnown ? level : 0)].BookIcon);
  }
  UpdateTime(stealingTime);
}

void MonsterStealingItem::UpdateTime(float time) {
  const auto second = static_cast<int32_t>(time);
  // The fraction is cut off, so 2.9 shows as 2s.
  if (std::exchange(m_second, second) != second) m_textTime->SetText(Format("{0}s", second));
  m_imgTime->FillAmount = m_stealingTime > 0 ? time / m_stealingTime : 0;
}

const MonsterEntity& MonsterStealingUI::Thief() const {
  return static_cast<const MonsterEntity&>(m_gameActor->Entity());
}

bool MonsterStealingUI::IsDie() const {
  // The base test must stay first, because Thief() dereferences m_gameActor.
  return OverActor::IsDie() || Thief().GetStealingPlantTime() <= FP::Zero ||
         Thief().GetStealingPlantCreateParam().Empty();
}

void MonsterStealingUI::InitData(GameActor& actor) {
  m_gameActor = &actor;
  // The time left at this moment becomes the full length of each item's dial.
  ShowAll(m_stealingPlantItem, Thief().GetStealingPlantCreateParam().Items(), m_tfContent, m_itemMonsterStealing,
          [&](auto& item, auto& plant) { item.Init(plant, Thief().GetStealingPlantTime().AsFloat()); });
}

void MonsterStealingUI::Refresh() {
  // Follow uses the base class's IsDie, which knows nothing of the plants, so the end of the theft
  // has to be caught here.
  if (IsDie()) return Show(false);
  constexpr float kBeside = 0.5f;
  Follow({kBeside, 0, HeightOf(*m_gameActor) + kBeside});
  for (const auto& item : m_stealingPlantItem) item->UpdateTime(Thief().GetStealingPlantTime().AsFloat());
}

void MonsterLimitClockUI::Refresh() {
  if (IsDie()) return Show(false);
  const BattleCore::LimitTimeInfo time =
      static_cast<const MonsterEntity&>(m_gameActor->Entity()).GetWaveFuncLimitTimeInfo();
  if (time.leftTime <= FP::Zero) {
    // Without an actor IsDie is true from now on, though the monster may still live.
    m_gameActor = nullptr;  // the time has run out
    return Show(false);
  }
  Follow(HeightOf(*m_gameActor));
  const auto second = static_cast<int32_t>(time.leftTime.AsFloat());
  if (std::exchange(m_second, second) != second) {
    m_textTime->SetText(TimeUtil::GetFormatTime(second, FormatTimeType::MinSecType));
  }
  m_imgSlider->FillAmount = time.totalTime > FP::Zero ? time.leftTime.AsFloat() / time.totalTime.AsFloat() : 0;
}
