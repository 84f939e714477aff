#include "client/battle/control/battle_offers.h"

#include <algorithm>
#include <utility>

#include "battle/entity/visual_records.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_view.h"
#include "battle/player/random_build_ctrl.h"
#include "client/battle/control/battle_sys.h"
#include "engine/frame/clock.h"
#include "engine/ui/pointer.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/save/save_records.h"
#include "game/text/param_config_mgr.h"
#include "ui/window/ui_sys.h"

static constexpr int32_t kRevive = 1;

// Who is revived alone wins the stage at once. Against bosses only the damage counts, so that the last stage would
// just end, as with a defeat.
static bool IsRevivalInVain() {
  const BattleDataMgr& data = BattleSys::Instance().DataMgr;
  return ShownBattle().IsBossBattle() && data.ChapterCfg && data.GetCurStage() >= data.ChapterCfg->StageCount;
}

// Who falls while his team fights on without him is asked once he has caught up.
void BattleOffers::ShowReliveUI() {
  if (!BattleSys::Instance().IsInBattle()) return;
  m_isRevivalPutOff = ShownBattle().IsTraceReadyStatus();
  if (m_isRevivalPutOff) return;
  if (IsRevivalInVain()) return TryRelive(0);
  GameEvent::Get<IBattleUI>().ShowReliveUI();
}

void BattleOffers::TryRelive(int32_t reliveType) {
  ShownBattle().RelivePlayer(reliveType);
  GameEvent::Get<IBattleUI>().CloseReliveUI();
}

void BattleOffers::SetPlayerIsCtrlMerge(bool isDragging) {
  if (m_playerIsCtrlMerge && !isDragging) m_lastCtrlEndTime = Clock::Time();
  // The battle hears of both ends also of a drag that is over before its next frame.
  const bool hasChanged = std::exchange(m_playerIsCtrlMerge, isDragging) != isDragging;
  const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  if (player && (hasChanged || player->Draging != isDragging) &&
      BattleSys::Instance().DataMgr.LevelLogicType() != BattleCore::LevelLogicType::ThreeStar) {
    ShownBattle().DragStage(isDragging);
  }
}

void BattleOffers::ForgetDrag() {
  m_playerIsCtrlMerge = false;
  m_lastCtrlEndTime = 0;
  m_putOff.clear();  // the offers' numbers are those of the old battle
}

// Asks by name: this room can't include the windows' headers, which lie on a higher floor.
static bool IsOpen(std::string_view window) {
  const UIWindow* found = UISys::Mgr().GetUIWindowByType(window);
  return found && found->m_go && found->m_go->Active();
}
// Whether a window is open that an offer of skills would cover: a box's skills, or the question about an advert.
static bool IsOtherOpen() { return IsOpen("BattleGetBoxSkillUI") || IsOpen("BattleWatchADUI"); }
static bool IsChoiceOpen() { return IsOpen("BattleLvUpRandomSkillUI"); }

// A finger that has just come down counts, too: it may be about to drag a plant. One that rests, or lets the hero
// walk, doesn't.
bool BattleOffers::IsBusy() const {
  return m_playerIsCtrlMerge || IsWishPoolRolling || Pointer::NewFingers() > 0 ||
         Clock::Time() <
             m_lastCtrlEndTime + ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::SkillAnimDelayAfterOper);
}

// How often the player has had this in the present battle.
static int32_t CountOf(BattleOffers::Paid what) {
  constexpr auto kDrawnAnew = BattleCore::BattleParamFuncIdDef::StartRandomSkillCnt;
  const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  if (!player) return 0;
  return what == BattleOffers::Paid::Revival ? player->ReliveNum
                                             : BattleCore::GetReRandSkillCnt(*player, ToInt(kDrawnAnew));
}

BattlePayments::Purchase BattleOffers::Next(Paid what) const {
  const auto level = BattleSys::Instance().DataMgr.LevelBaseCfg;
  return {what, level ? level->ChapterID : 0, CountOf(what) + 1};
}

bool BattleOffers::IsDue(Paid what) const {
  return BattleSys::Instance().IsInBattle() && Talk().Payments().IsDue(Next(what));
}

// In a team the battle goes on meanwhile, and may have closed the window: then the player is revived from here.
void BattleOffers::OnPaid(const BattlePayments::Purchase& bought) {
  Talk().Payments().OnPaid(bought);
  const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  if (player && player->IsDied() && IsDue(Paid::Revival) && !IsOpen("BattleReliveUI")) TryRelive(kRevive);
}

bool BattleOffers::MayLearn() const {
  const BattleCoreSys& core = ShownBattle();
  const BattleCore::BattlePlayer* player = core.GetCurBattlePlayer();
  if (!player || core.IsCurrBattleFinish()) return false;
  return !player->IsDied() || core.IsTeamBattle();
}

void BattleOffers::OnLevelSelectRandomSkill(const BattleCore::RandomBuildNormalData& offer) {
  BattleCoreSys& core = ShownBattle();
  const BattleCore::BattlePlayer* player = core.GetCurBattlePlayer();
  // A new level tells of the open offer again. If it was answered meanwhile, any answer brings the next offer.
  if (player && !player->m_randomBuildCtrl->GetSkillData(offer.GID)) return core.SelectRandomSkill(offer.GID, 0);
  // If the window of skills is open already, it shows the new ones at once: nothing new pops up under the finger.
  if ((IsBusy() && !IsChoiceOpen()) || IsOtherOpen()) return ShowLater(offer.GID);
  GameEvent::Get<IBattleUI>().ShowRandomSkillUI(&offer);
}

void BattleOffers::OnGetBoxSkill(const BattleCore::LearnSkillBoxParam& box, bool isSelf) {
  if (SavedSetting(SystemSaveData::isSkipSkillBoxUI) > 0) {
    return GameEvent::Get<IBattleLogicEvent>().OnShowGetSkillBoxSkipAnim(&box);
  }
  if (!isSelf) return;
  if (IsBusy() || IsOtherOpen() || IsChoiceOpen()) return ShowLater(box.Data.GID);
  GameEvent::Get<IBattleLogicEvent>().OnDropSkillBox(&box.Data);
}

void BattleOffers::ShowLater(uint32_t offerGid) {
  if (std::find(m_putOff.begin(), m_putOff.end(), offerGid) == m_putOff.end()) m_putOff.push_back(offerGid);
}

// The player sees only the end of what he has missed, and no offer covers the chapter's result.
void BattleOffers::OnUpdate() {
  if (BattleSys::Instance().IsOver() || ShownBattle().IsTraceReadyStatus()) return;
  const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  if (std::exchange(m_isRevivalPutOff, false) && player && player->IsWaitingRevive()) ShowReliveUI();
  if (m_putOff.empty() || Clock::Scale() == 0 || IsBusy() || IsOtherOpen() || IsChoiceOpen()) return;
  const uint32_t gid = m_putOff.front();
  m_putOff.erase(m_putOff.begin());
  if (!MayLearn()) return;
  const BattleCore::RandomBuildNormalData* offer = player->m_randomBuildCtrl->GetSkillData(gid);
  if (!offer) return;  // the player has answered the offer meanwhile
  if (offer->SelectSkillType == static_cast<int32_t>(BattleCore::SelectSkillType::DropBox)) {
    OnGetBoxSkill({player->PlayerID, *offer, false, {}}, true);
  } else {
    GameEvent::Get<IBattleUI>().ShowRandomSkillUI(offer);
  }
}

bool BattleOffers::IsAutoSelectSkill() const { return SavedSetting(SystemSaveData::isAutoLearnSkillInBattle) > 0; }
void BattleOffers::SetAutoSelectSkill(bool isAuto) {
  if (isAuto == IsAutoSelectSkill()) return;
  SaveSetting(SystemSaveData::isAutoLearnSkillInBattle, isAuto);
}
