/*
 * Keeps two things apart: the pace of the battle, held by BattleSys, and the level on the button,
 * m_level. Before the monsters come the pace is 1 while the button shows the saved choice;
 * OnStartSpawnMonster then applies that choice. From then on the button follows the pace through
 * OnTimeScaleChg.
 */
#include "features/battle/main/speed_button.h"

#include "base/format.h"
#include "battle/level/battle_level_logic.h"
#include "client/battle/control/battle_sys.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/benefit/benefits.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IGuideLogicEvent.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "game/tables/common_effect_id.h"
#include "game/text/tips.h"

namespace {
GameSpeed& Speed() { return BattleSys::Instance().Speed; }
int32_t Chosen() { return Saved<ActorSaveData>().LastGameSpeed; }
constexpr int32_t kUsual = 1;
}  // namespace

void SpeedButton::Open(Handle<Button> button, Handle<Node> effects) {
  m_button = button;
  m_effects = effects;
  const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
  // The window may open in the middle of a stage, so the state is read from the battle; without a
  // battle the monsters count as not yet come.
  m_haveMonstersCome = level && level->IsStartSpawnMonster;
  Speed().SetGameSpeedLv(m_haveMonstersCome ? Chosen() : kUsual, false);
  Show(Chosen());
}

// The usual speed before the monsters come isn't saved: a player who leaves now keeps the speed that he has
// chosen.
void SpeedButton::OnGameplayStart() {
  // While this is false OnTimeScaleChg does nothing, so the fall to the usual pace doesn't replace
  // the choice on the button.
  m_haveMonstersCome = false;
  Speed().SetGameSpeedLv(kUsual, false);
  Show(m_level);
}

void SpeedButton::OnStartSpawnMonster() {
  m_haveMonstersCome = true;
  Speed().SetGameSpeedLv(m_level, true);
}

void SpeedButton::OnTimeScaleChg() {
  if (m_haveMonstersCome) Show(Chosen());
}

void SpeedButton::OnClick() {
  constexpr int32_t kFasterWithCard = 20100029;
  constexpr uint32_t kSpeedCard = 1;
  GameEvent::Get<IGuideLogicEvent>().OnClickSpeed();
  if (!CurPlayer()) return;
  const bool isCardSold =
      ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_MONTH_CARD_ACT);
  if (isCardSold && m_level == 2 && !MonthlyCards().HaveBuyYueKa(kSpeedCard)) {
    ShowNote(kFasterWithCard);
  }
  // Once monsters are there the pace itself is switched, and the button is redrawn by
  // OnTimeScaleChg. Before that only the choice changes, and it is saved here.
  if (m_haveMonstersCome) return Speed().SetNextLoopGameSpeedLv();
  Show(Speed().GetNextSpeed(m_level));
  auto& saved = Saved<ActorSaveData>();
  saved.LastGameSpeed = m_level;
  saved.Save();
}

void SpeedButton::Show(int32_t level) {
  m_level = level;
  m_effects->SetActive(level > kUsual);
  // Each glow is made when its level is first shown and afterwards only switched on and off.
  if (level == 2 && !m_glow2) m_glow2 = UIEffectHelper::CreateUIEffectGoById(EffectBattleSpeed2Btn, m_effects);
  if (level == 3 && !m_glow3) m_glow3 = UIEffectHelper::CreateUIEffectGoById(EffectBattleSpeed3Btn, m_effects);
  if (m_glow2) m_glow2->SetActive(level == 2);
  if (m_glow3) m_glow3->SetActive(level == 3);
  Node* node = m_button->GetNode();
  // Only levels 2 and 3 have pictures of their own: a level of 4 would show the picture of 1 with
  // the text "x4".
  node->Get<Image>()->SetSprite(Format("fight_btn_speed{0}", level == 2 || level == 3 ? level : kUsual));
  node->Find("Level")->Get<Text>()->SetText(Format("x{0}", level));
}
