#include "features/main_screen/button_regions.h"

#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/func_open/func_open_mgr.h"

namespace {
using enum ResDef::FuncType;
using FuncTypes = std::vector<ResDef::FuncType>;

const FuncTypes& ButtonsAt(MainButtonPlace place) {
  static const FuncTypes kButtons[] = {
      {FUNC_TYPE_DAOKE, FUNC_TYPE_TUJIAN, FUNC_TYPE_WX_GAME_CLUB, FUNC_TYPE_MINI_GAME, FUNC_TYPE_RANK,
       FUNC_TYPE_FRIEND, FUNC_TYPE_TASK_ACHIEVE, FUNC_TYPE_MORE},
      {FUNC_TYPE_FIRST_KJ,
       FUNC_TYPE_DAILY_SPECIALS,
       FUNC_TYPE_STAR_SKY_WISH,
       FUNC_TYPE_CUSTOM_SEVEN_DAY,
       FUNC_TYPE_EAST_HAN_TREASURY,
       FUNC_TYPE_TARGET_GIFT,
       FUNC_TYPE_SEVENDAY_LOGIN_ACT,
       FUNC_TYPE_UP_POOL_ACT_ENTRANCE,
       FUNC_TYPE_PEAK_ACT,
       FUNC_TYPE_XIANJUNBAOKU,
       FUNC_TYPE_WISHING_WELL_ACT_ENTRY,
       FUNC_TYPE_GROTTO_ACT,
       FUNC_TYPE_HOLIDAY_ACT,
       FUNC_TYPE_ACT_RANK,
       FUNC_TYPE_CELE_MAIN,
       FUNC_TYPE_FASHION_TURNTABLE,
       FUNC_TYPE_XIAN_JIE_ACT,
       FUNC_TYPE_GET_MONEY_TREE,
       FUNC_TYPE_QU_SHUI_LIU_SHANG,
       FUNC_TYPE_INDEPENDENT_LEICHONG,
       FUNC_TYPE_CO_BRAND_SYS,
       FUNC_TYPE_EXCHANGE_ACT},
      {FUNC_TYPE_DESKTOP_HUAWEI, FUNC_TYPE_VIP_SERVICE, FUNC_TYPE_QUESTIONNAIRE, FUNC_TYPE_DOUYIN_CUSTOMERSERVICE,
       FUNC_TYPE_DOUYIN_SIDEBAR, FUNC_TYPE_DOUYIN_ADD_DESKTOP, FUNC_TYPE_DOUYIN_FEED_SUBSCRIBE,
       FUNC_TYPE_PASS_PHYSICAL, FUNC_TYPE_SUPER_WELFARE, FUNC_TYPE_HERO_WELFARE, FUNC_TYPE_TEAM_ZHANLING,
       FUNC_TYPE_CHAIN_GIFT_PACK, FUNC_TYPE_STORE_COMMENT_GUIDE, FUNC_TYPE_FB_OPER_ACT,
       FUNC_TYPE_CROSS_CONSUME_RANK},
      {FUNC_TYPE_TOUR},
      {FUNC_TYPE_NATURE_CALL},
      {FUNC_TYPE_MAIL, FUNC_TYPE_KE_FU, FUNC_TYPE_NOTIFY},
      {FUNC_TYPE_TEAM_WORK, FUNC_TYPE_TEAM_HELL},
      {FUNC_TYPE_NEW_GUIDE_TASK},
  };
  return kButtons[static_cast<size_t>(place)];
}
}  // namespace

void MainButtonRegion::RegisterEvent() {
  AddUIEvent<&MainButtonRegion::CheckAll>(ICommUI_Event::OnActivityOpenChg);
  AddUIEvent<&MainButtonRegion::OnFuncOpen>(IFuncOpenLogic_Event::OnFuncOpenDataChange);
}

void MainButtonRegion::Init(MainButtonPlace place, Handle<Node> buttonTemplate, Handle<Node> parent) {
  m_place = place;
  m_template = buttonTemplate;
  m_parent = parent;
  MakeButtons();
}

void MainButtonRegion::MakeButtons() {
  const FuncTypes& types = ButtonsAt(m_place);
  for (size_t order = 0; order < types.size(); ++order) {
    auto next = std::ranges::lower_bound(m_buttons, order, {}, &Button::Order);
    if (next != m_buttons.end() && next->Order == order) continue;
    Handle<MainLevelPageBtnBase> made = MakeMainButton(types[order], *this, m_template, m_parent);
    if (!made) continue;
    if (m_place == MainButtonPlace::TopRight) made->SetTopRightFit();
    if (next != m_buttons.end()) made->m_go->SetIndex(next->Made->m_go->Index());
    m_buttons.insert(next, {order, made});
  }
}

void MainButtonRegion::CheckAll() {
  for (Button& button : m_buttons) button.Made->CheckFuncOpen();
}

void MainButtonRegion::OnFuncOpen(Ref<FuncOpenTypeList> opened) {
  for (Button& button : m_buttons) {
    if (opened->Data.Contains(static_cast<uint32_t>(button.Made->FType))) button.Made->CheckFuncOpen();
  }
  MakeButtons();
}
