#include "features/farm/scene/beings.h"

#include "config/rows/function.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "engine/ui/canvas.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/friends/friend_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/farm_state.h"
#include "ui/farm/farm_places.h"

using ResDef::HomeConstantType;

namespace {
constexpr auto kGuarding = ResDef::FuncType::FUNC_TYPE_HOME_VEGETEAL;
}  // namespace

void FarmBeing::Live(Handle<Node> place, std::string_view figure) {
  SetOrder(m_row->SortOrder);
  if (!m_walker) m_walker = CreateWidget<FarmWalker>(place);
  m_walker->Wear(figure, place);
  if (m_walker->Figure()) m_walker->Figure()->ChangeSpineScale(Scale());
  const int32_t who = m_row->Func.ArrFuncParam[0];
  const auto row = who == 0 ? nullptr : HomeTables().GetHomeNPCConfig(who);
  m_wasPutUp = IsPutUp();
  if (!row) return m_walker->Act("idle");
  const bool walks = m_walker->Figure() && row->IsMove == 1 && m_wasPutUp;
  const std::span<const ResDef::HomeNPCActionData> stations = row->ActionList;
  m_walker->Wander(walks ? stations : stations.first(1),
                   FarmConstant(HomeConstantType::FARM_PARAM_TYPE_DECORATION_NPC_SPEED));
}

bool FarmBeing::IsPutUp() const {
  return IsOwn() && HomeData().GetTypeUsingDecorationIDList(m_row->Type).Contains(m_row->ID);
}

void FarmAnimal::RefreshWidget() {
  ShowPicture(m_imgRes);
  Live(m_tfWalker, m_row->ModelPath);
}
void FarmAnimal::OnUpdate() {
  if (m_walker && m_walker->IsGoing()) SetOrder(FarmOrderAt(m_walker->m_go->WorldPosition()));
}

// --- Guests

void FarmGuest::RefreshWidget() {
  ShowPicture(m_imgRes);
  Live(m_tfWalker, m_row->ModelPath);
  if (!m_bubble) {
    m_bubble = CreateWidgetByType<HomeRedPointItem>(m_tfBubble);
    m_bubble->BindClickEvent<&FarmGuest::OnBubble>(this);
  }
  m_bubble->SetHomeRedPointType(m_row->Func.ArrFuncParam[2]);
  EnterFarm(m_go, m_row->SortOrder);  // who passes behind a guest doesn't cover him
}

// Some guests offer no choice: their wish is granted at once.
void FarmGuest::OnClickGuestBtn() {
  constexpr int32_t kFirstAnswer = 1;
  if (!m_row || !CurRandEventConfig) return;
  if (m_row->Func.ArrFuncParam[1] == 1) return GameEvent::Get<IHomeUI>().OnShowRandomEventUI(CurRandEventConfig);
  HomeNetMgr::Instance().HomeRandomEventReq(CurRandEventConfig->EventID, kFirstAnswer);
}

// --- The dog

void FarmDog::RegisterEvent() {
  FarmBeing::RegisterEvent();
  AddUIEvent<&FarmDog::OnData>(IHomeUI_Event::OnHomeDogDataChg);
  AddUIEvent<&FarmDog::OnFarm>(IHomeUI_Event::OnHomeFarmFriendDataChange);
  AddUIEvent<&FarmDog::OnFound>(IHomeUI_Event::OnStealCropBeCatched);
  AddUIEvent<&FarmDog::OnFight>(IHomeUI_Event::OnStealCropEnterPKStage);
  AddUIEvent<&FarmDog::OnTheftEnd>(IHomeUI_Event::OnStealCropEnd);
  AddUIEvent<&FarmDog::OnFuncOpen>(IFuncOpenLogic_Event::OnFuncOpen);
}
void FarmDog::OnFuncOpen(ResDef::FuncType function) {
  if (function == kGuarding && IsOwn()) RefreshWidget();
}

void FarmDog::RefreshWidget() {
  constexpr int32_t kDog = 21009024;
  const auto guard = HomeData().GetRoleGuardPubDataById(m_owner);
  const bool isThere = IsOwn() ? FuncOpenMgr::Instance().CheckFuncOpen(kGuarding) : guard && guard->PetID > 0;
  m_tfDog->SetActive(isThere);
  const int32_t pet = IsOwn() ? HomeData().m_guardData.PetID : guard ? guard->PetID : 0;
  const auto dog = pet > 0 ? HomeTables().GetDogCfg(pet) : nullptr;
  if (!isThere || !dog) return;
  Live(m_tfWalker, dog->ModelPath);
  m_textName->SetText(IsOwn() ? dog->Name : G::R(kDog) + " " + G::R(texts::kLevel, guard->AlertLevel));
  EnterFarm(m_go, m_row->SortOrder);
  m_hasFoundThief ? ShowState(m_goAttack, "shengqi") : ShowMood();
}

void FarmDog::ShowMood() {
  const auto guard = HomeData().GetRoleGuardPubDataById(m_owner);
  const int32_t strength = IsOwn() ? HomeData().m_guardData.PetTiLi : guard ? guard->PetTiLi : 0;
  if (strength < HomeDataMgr::DogStateNormalTiLiValue) {
    return ShowState(IsOwn() ? m_btnHungry->GetNode() : nullptr, "xuanyun");
  }
  const bool isDangerous =
      !IsOwn() && !FriendMgr::Instance().IsFriend(m_owner) && HomeData().IsDogDangerous(m_owner);
  ShowState(isDangerous ? m_goDangerous : nullptr, "idle");
}

void FarmDog::ShowState(Handle<Node> bubble, std::string_view clip) {
  for (const Handle<Node>& each : {Handle<Node>(m_btnHungry->GetNode()), m_goDangerous, m_goAttack}) {
    each->SetActive(each == bubble);
  }
  if (m_walker) m_walker->Act(clip);
}
// The dog has found a thief. It stays angry until they fight, also when the news of the theft come in between.
void FarmDog::OnFound() {
  m_hasFoundThief = true;
  ShowState(m_goAttack, "shengqi");
}
void FarmDog::OnFight() {
  m_hasFoundThief = false;
  ShowState(nullptr, "idle");
}
void FarmDog::OnTheftEnd() {
  m_hasFoundThief = false;
  ShowMood();
}

void FarmDog::OnClickDogBtn() {
  IsOwn() ? GameEvent::Get<IHomeUI>().ShowHomeDogFosterUI() : GameEvent::Get<IHomeUI>().ShowHomeDogInfoUI(m_owner);
}
