#include "features/farm/lands/land_tap.h"

#include "base/number.h"
#include "config/rows/farm.h"
#include "config/rows/player_level.h"
#include "game/event/ICommUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/friends/friend_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/tips.h"
#include "proto/farm_state.h"
#include "ui/style/ui_common_cfg.h"

using Land = HomeFarmLandMgr::Land;
using State = HomeFarmLandOperState;

namespace {
void Operate(State state, Land land) { HomeLands().ChangeLandOperState(state, land); }

// --- the own farm

void TellHowToUnlock(Land land) {
  auto tip =
      MakeRef<CommonButtonTipUIParam>(land->UnlockDesc, G::R(texts::kNotice), G::R(21007069), Delegate<void()>());
  tip->BtnColor[0] = CommonButtonColor::ORANGE;
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(tip);
}

void Unlock(Land land) {
  const auto currency = static_cast<ResDef::CurrencyType>(land->CostCurrencyType);
  if (ActorHelper::CheckCurrencyEnough(currency, static_cast<uint32_t>(land->CostCurrencyNum), true)) {
    HomeNetMgr::Instance().HomeFarmLandUnlockReq(land->LandID);
  }
}
void AskToUnlock(Land land) {
  constexpr int32_t kEnough = 21007070, kTooMuch = 21007071, kQuestion = 21007072;
  const auto currency = static_cast<ResDef::CurrencyType>(land->CostCurrencyType);
  const bool hasEnough =
      CurPlayer() && CurPlayer()->GetMoney(currency) >= static_cast<uint32_t>(land->CostCurrencyNum);
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_content = G::R(kQuestion, UICommonCfg::GetCurrencyIconName(currency, true),
                             G::R(hasEnough ? kEnough : kTooMuch, land->CostCurrencyNum));
  question->SetClickAction(1, Delegate<void()>::Fn(&HomeNetMgr::Instance(), [land] { Unlock(land); }));
  question->LetSkip("HomeFarmLandItemUnlockConfirm");
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}
void TapLocked(Land land) {
  const int32_t before = land->LandID - 1;
  if (before > 0 && !HomeData().CheckLandIsUnlock(before)) return;
  HomeData().CheckFarmLandCanUnlock(land->LandID) ? AskToUnlock(land) : TellHowToUnlock(land);
}

void TapEmpty(Land land) {
  const int32_t id = land->LandID;
  if (HomeData().CheckLandIsLevelUpdating(id) || HomeData().CheckFarmLandCanLvUpWithCost(id, true, true, false)) {
    return Operate(State::LevelUp, land);
  }
  const auto seeds = HomeData().GetAllHomeFarmSeedConfig();
  Operate(State::Plant, land);
  if (!HomeData().CheckHasAnySeed() && !seeds.empty()) {
    Features().ShowItemSources(static_cast<uint32_t>(seeds.front()->ItemID), 0, {});
  }
}
void TapOwn(Land land) {
  using enum net::FarmCropLifeCycleType;
  const FarmLands::Land own = HomeData().GetHomeFarmLandDataById(land->LandID);
  if (!own) return TapLocked(land);
  if (own->CropID == 0) return TapEmpty(land);
  const auto stage = static_cast<net::FarmCropLifeCycleType>(own->Status);
  if (stage < CROP_LIFE_CYCLE_TYPE_RIPE) return Operate(State::Manure, land);
  if (stage == CROP_LIFE_CYCLE_TYPE_RIPE) HomeNetMgr::Instance().HomeFarmCollectReq({land->LandID}, false);
}

// --- other farms

void TapOfFriend(uint64_t owner, const FarmFriends::FarmLand& land) {
  if (land->IsCanHelpManure != 1) return ShowTip(21108034);
  if (HomeData().CheckFriendCanAcceptAssitLimit(owner, true) ||
      HomeData().CheckTodayCanAssistFriendLimit(owner, true))
    return;
  HomeNetMgr::Instance().HomeFarmHelpFertilizeReq(owner, {land->LandID}, false);
}
void TapOther(uint64_t owner, int32_t landId) {
  const FarmFriends::FarmLand land = HomeData().GetRolePubLandDataById(owner, landId);
  if (FriendMgr::Instance().IsFriend(owner)) {
    if (land) TapOfFriend(owner, land);
  } else if (HomeData().CheckCanStealRoleCrop(owner, land, true)) {
    GameEvent::Get<IHomeUI>().OnStealCropStart(owner, landId);
  }
}
}  // namespace

bool IsKeptFromLands() {
  if (HomeData().IsSelfArrested()) {
    GameEvent::Get<IHomeUI>().ShowHomeArrestedUI();
    return true;
  }
  const bool isBusy = HomeLands().IsRoleAnimPlaying();
  if (isBusy) ShowTip(21007025);
  return isBusy;
}

void TapLand(int32_t landId, uint64_t owner) {
  if (IsKeptFromLands()) return;
  const Land land = HomeTables().GetHomeFarmLandConfigById(landId);
  if (!land) return;
  owner == 0 ? TapOwn(land) : TapOther(owner, landId);
}
