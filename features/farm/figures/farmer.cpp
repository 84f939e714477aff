#include "features/farm/figures/farmer.h"

#include <utility>

#include "base/number.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "core/service/upcalls.h"
#include "engine/ui/canvas.h"
#include "features/farm/figures/place_in_order.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/player_data.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/farm_state.h"
#include "ui/farm/farm_figure.h"

using ResDef::HomeConstantType;

namespace {
using Kind = HomeFarmRoleNPCAnimType;
constexpr int32_t kMan = ToInt(RoleBodyType::ROLE_BODY_MALE);

struct Deed {
  std::string_view Clip{};  // the farmer's motion; none: the work is done at once
  int32_t Sound = 0;
};
Deed DeedOf(Kind kind) {
  constexpr int32_t kDig = 269, kWater = 270, kSpray = 271, kHarvest = 274, kHammer = 275;
  switch (kind) {
    case Kind::Plant: return {"bozhong", kDig};
    case Kind::OneKeyPlant: return {"bozhong2", kDig};
    case Kind::Manure: return {"shifei", kDig};
    case Kind::OneKeyManure: return {"shifei2", kDig};
    case Kind::Collect:
    case Kind::OneKeyCollect: return {"shouhuo", kHarvest};
    case Kind::UnlockLand: return {"kuojian", kHammer};
    case Kind::Water: return {"jiaoshui", kWater};
    case Kind::OneKeyWater: return {"jiaoshui2", kWater};
    case Kind::Pesticide: return {"dayao", kSpray};
    case Kind::OneKeyPesticide: return {"dayao2", kSpray};
    default: return {};
  }
}
}  // namespace

void HomeRoleNPCWidget::RegisterEvent() {
  AddUIEvent<&HomeRoleNPCWidget::OnWork>(IHomeUI_Event::PlayRoleNPCAnim);
  AddUIEvent<&HomeRoleNPCWidget::OnLook>(IHomeUI_Event::RefreshXiaoRenFashion);
  AddUIEvent<&HomeRoleNPCWidget::OnLookReset>(IHomeUI_Event::ForceResetHomeDecoration);
  AddUIEvent<&HomeRoleNPCWidget::OnSexChange>(IActorLogicEvent_Event::OnMainPlayerSexDataChange);
  AddUIEvent<&HomeRoleNPCWidget::OnGround>(IHomeUI_Event::OnClickHomeDecorationBg);
}

void HomeRoleNPCWidget::InitWidget(uint64_t friendID) {
  const bool isSame = std::exchange(m_friendID, friendID) == friendID && Figure();
  if (isSame) return;
  Rest();
  m_hasTriedLook = false;
  Dress();
  WalkAbout();
}
void HomeRoleNPCWidget::OnVisible() {
  Dress();
  WalkAbout();
}

void HomeRoleNPCWidget::Dress() {
  constexpr int32_t kMe = 21007078;
  const auto farm = HomeData().GetRoleHomePubData(m_friendID);
  if (m_friendID != 0 && !farm) return;
  m_textName->SetText(m_friendID == 0 ? G::R(kMe) : farm->RoleName);
  m_textName->Tint = Color::Hex(m_friendID == 0 ? 0xf7f164 : 0xf9efdb);
  const std::string figure = m_friendID == 0 ? OwnFarmFigure() : FarmFigure(*farm);
  const bool hasChanged = std::exchange(m_figure, figure) != figure;
  if (m_hasTriedLook && !hasChanged) return;
  m_hasTriedLook = false;
  Wear(figure, m_tfModel);
}

void HomeRoleNPCWidget::WalkAbout() {
  const auto farm = HomeData().GetRoleHomePubData(m_friendID);
  const int32_t body = farm ? farm->Sex : CurPlayer() ? ToInt(CurPlayer()->BodyType) : kMan;
  const auto who = body == kMan ? HomeConstantType::FARM_PARAM_TYPE_MALE_NPC_ID
                                : HomeConstantType::FARM_PARAM_TYPE_FEMALE_NPC_ID;
  const auto row = HomeTables().GetHomeNPCConfig(static_cast<int32_t>(FarmConstant(who)));
  if (!row || m_work != Kind::None) return;
  Wander(row->ActionList, FarmConstant(HomeConstantType::FARM_PARAM_TYPE_ROLE_NPC_SPEED));
  PlaceInOrder(*m_go);
}

void HomeRoleNPCWidget::OnUpdate() {
  FarmWalker::OnUpdate();
  if (IsGoing()) PlaceInOrder(*m_go);
}

// Ends what the farmer is doing; whoever waits for the end of that work hears of it.
void HomeRoleNPCWidget::Rest() {
  EndTimer(m_workTimer);
  EndTimer(m_restTimer);
  Stop();
  if (const Kind work = std::exchange(m_work, Kind::None); work != Kind::None)
    GameEvent::Get<IHomeUI>().OnRoleOperAnimEnd(work);
}

// --- Work, only on the player's own farm

void HomeRoleNPCWidget::OnWork(Kind kind, int32_t land, Vec3 place) {
  if (m_friendID != 0 || m_work != Kind::None) return;
  m_work = kind;
  m_land = land;
  if (!Visible() || !m_go->Active() || !Figure()) {
    GameEvent::Get<IHomeUI>().OnRoleOperAnimStart(kind, land);
    return Rest();
  }
  if (kind == Kind::OneKeyCollect) return Work();
  EndTimer(m_restTimer);
  const Vec3 goal = m_go->Parent()->World().Inverse(place);
  GoTo(goal, FarmConstant(HomeConstantType::FARM_PARAM_TYPE_ROLE_NPC_MOVE_TO_LAND_SPEED),
       Delegate<void(bool)>::Fn(this, [this](bool) { Work(); }));
}

// Plays the work on a land. Harvesting all lands at once needs no motion: the farmer may be anywhere.
void HomeRoleNPCWidget::Work() {
  const Deed deed = DeedOf(m_work);
  if (m_work != Kind::OneKeyCollect && !deed.Clip.empty()) {
    Figure()->ChangeSpineMirror(false);
    Act(deed.Clip);
  }
  if (deed.Sound != 0) Upcall<IUiUpcalls>().PlaySound(deed.Sound);
  GameEvent::Get<IHomeUI>().OnRoleOperAnimStart(m_work, m_land);
  const float seconds = deed.Clip.empty() ? 0 : Figure()->GetSpineAnimationDuration(deed.Clip);
  if (seconds <= 0) return EndWork();
  m_workTimer = After<&HomeRoleNPCWidget::EndWork>("HomeRoleNPCWidgetOperTimer", seconds);
}

void HomeRoleNPCWidget::EndWork() {
  const Kind work = std::exchange(m_work, Kind::None);
  if (work != Kind::OneKeyCollect) {
    Stand(true);
    GoOnAfter("HomeRoleOperEndStayTimer", HomeConstantType::FARM_PARAM_TYPE_ROLE_OPER_END_STAY_TIME);
  }
  GameEvent::Get<IHomeUI>().OnRoleOperAnimEnd(work);
}

void HomeRoleNPCWidget::GoOnAfter(const char* timer, HomeConstantType rest) {
  m_restTimer = After(timer, FarmConstant(rest), [this] { GoOn(); });
}

// The player has tapped there, and the farmer comes to have a look.
void HomeRoleNPCWidget::OnGround(Vec3 place) {
  if (m_friendID != 0 || m_work != Kind::None || !Visible() || !Figure()) return;
  EndTimer(m_restTimer);
  GoTo(m_go->Parent()->World().Inverse(place),
       FarmConstant(HomeConstantType::FARM_PARAM_TYPE_ROLE_FOLLOW_MOVE_SPEED),
       Delegate<void(bool)>::Fn(this, [this](bool) {
         GoOnAfter("HomeRoleNPCFollowStayTimer", HomeConstantType::FARM_PARAM_TYPE_ROLE_FOLLOW_END_STAY_TIME);
       }));
}

// --- The farmer's looks

void HomeRoleNPCWidget::OnSexChange() {
  if (m_friendID != 0) return;
  Dress();
  WalkAbout();
}
void HomeRoleNPCWidget::OnLook(Ptr<const ResDef::HomeDecorationConfig> look) {
  if (m_friendID != 0 || !look || !CurPlayer()) return;
  m_hasTriedLook = true;
  Wear(FigureOf(look->ModelPath, ToInt(CurPlayer()->BodyType)), m_tfModel);
}
// A farmer who has tried on a look wears the one chosen for the farm from then on, even over clothes with a figure
// of their own, until the player changes clothes.
void HomeRoleNPCWidget::OnLookReset() {
  if (m_friendID == 0 && m_hasTriedLook) Wear(OwnFarmLook(), m_tfModel);
}
