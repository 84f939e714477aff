/*
 * Decides how the summon button on the main page looks, which page of the hall it opens and when
 * it calls for attention. The questions about boxes are answered afresh from the game's data at
 * each call, and the hall's tabs ask the same functions, so both agree. Events make the button
 * read its look and name again and report to the tutorial. The red point is wider than that
 * report: it also counts likes, while the tutorial hears only of draws.
 */
#include "features/plants/summons/summon_button.h"

#include "config/rows/build.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IGuideLogicEvent.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/red_point/red_points.h"
#include "game/summons/draw_card_data_mgr.h"
#include "game/summons/nature_call.h"
#include "game/text/text_config_mgr.h"
#include "proto/plant_box_config.h"
#include "ui/main_button/main_buttons.h"

using ResDef::DrawPanelType;
using ResDef::FuncType;

// An unlocked box isn't enough; the function must be open as well.
bool HasLimitedBox() {
  return !DrawCardData().GetUnlockBuyBoxCfgList(DrawPanelType::DRAW_PANEL_TYPE_UP).empty() &&
         FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_DRAW_UP_BOX);
}
bool IsBoxRed() { return DrawCardData().CheckBoxRedByPanelType(DrawPanelType::DRAW_PANEL_TYPE_COMMOD); }
bool IsLimitedBoxRed() {
  // A like counts only while there is a limited box, since its page is missing otherwise.
  return HasLimitedBox() && (DrawCardData().CheckBoxRedByPanelType(DrawPanelType::DRAW_PANEL_TYPE_UP) ||
                             DrawCardData().CheckUpPoolGiveLikeCanShowRedPoint(kLikes));
}

namespace {
// Whether a draw waits, and not only a like.
bool HasDraw() {
  return IsBoxRed() || NatureCallData().CheckHaveRed() ||
         (HasLimitedBox() && DrawCardData().CheckBoxRedByPanelType(DrawPanelType::DRAW_PANEL_TYPE_UP));
}

// While there is a limited box, the button has its look and its name. The tutorial points at it when he can draw.
struct MainLvPageDrawCardBtn : MainLevelPageBtnBase {
  void RegisterEvent() override {
    MainLevelPageBtnBase::RegisterEvent();
    RefreshOn<&MainLvPageDrawCardBtn::Refresh>(
        IShopLogicEvent_Event::OnBuyBoxSrvDataChange, IActorLogicEvent_Event::OnMainPlayerBagDataChange,
        IFuncOpenLogic_Event::OnFuncOpenDataChange, ICommUI_Event::OnVisibleMainLevelPage);
    // Fills the button once without waiting for one of the events above.
    RefreshSoon<&MainLvPageDrawCardBtn::Refresh>();
    AddUIEvent<&MainLvPageDrawCardBtn::OnPageHides>(ICommUI_Event::OnHideMainLevelPage);
  }
  void OnDestroy() override {
    // Withdrawn before the base class cleans up, because the tutorial may hold a delegate that
    // leads to this button's icon.
    TellGuide(false);
    MainLevelPageBtnBase::OnDestroy();
  }
  void InitIcon(bool isNativeSize) override {
    auto look = Look();
    if (!look) return MainLevelPageBtnBase::InitIcon(isNativeSize);
    // IconType 0 shows a picture; other values hide it and load a model.
    m_imgIcon->SetActive(look->IconType == 0);
    look->IconType == 0 ? SetIcon(look->EntranceIcon) : InitModel(look->ModlePath);
  }
  void InitName() override {
    constexpr int32_t kSummon = 20370012;
    auto look = Look();
    SetName(look ? look->EntranceName : G::R(kSummon));
  }
  void OnClick() override {
    GameEvent::Get<IGuideLogicEvent>().OnClickSummonBtn();
    GameEvent::Get<IDrawCardUI>().ShowDrawCardMainUI(
        HasLimitedBox() ? DrawCardUIPageType::UpBox : DrawCardUIPageType::NatureCall, 0);
  }

 private:
  // The first unlocked box with an entrance icon wins, even if it shows a model. On null, icon and
  // name fall back to the usual ones.
  static Ref<net::CSBuyBoxResourceConfigEntry> Look() {
    for (const DrawCardDataMgr::Box& box :
         DrawCardData().GetUnlockBuyBoxCfgList(DrawPanelType::DRAW_PANEL_TYPE_UP)) {
      auto look = DrawCardData().GetDrawCardResourceCfgEntry(box->ResourceID);
      if (look && !look->EntranceIcon.empty()) return look;
    }
    return nullptr;
  }
  void Refresh() {
    InitIcon(false);
    InitName();
    // A button that isn't active is never reported, even if a draw waits.
    TellGuide(m_go->Active() && HasDraw());
  }
  void OnPageHides() { TellGuide(false); }
  // Passes a way to find the icon, not the icon itself, so the node is looked up when it is asked
  // for.
  void TellGuide(bool isRed) {
    GameEvent::Get<IGuideLogicEvent>().OnSummonRedPointStateChg(
        isRed, Delegate<Handle<Node>()>::Fn(this, [this] { return Handle<Node>(m_imgIcon->GetNode()); }));
  }
};
}  // namespace

void AddSummonButton() {
  AddMainButton<MainLvPageDrawCardBtn>(FuncType::FUNC_TYPE_NATURE_CALL, {MainButtonPlace::LowerRight, 10});
  // The events must cover all that the condition reads, or the point would go stale.
  AddRedPoint(
      FuncType::FUNC_TYPE_NATURE_CALL, [] { return HasDraw() || IsLimitedBoxRed(); },
      IShopLogicEvent_Event::OnBuyBoxSrvDataChange, IActorLogicEvent_Event::OnMainPlayerBagDataChange,
      IDrawCardUI_Event::OnUpdateUpPoolLikeData, IDrawCardUI_Event::UpdateNatureCallData);
}
