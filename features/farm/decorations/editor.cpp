#include "features/farm/decorations/editor.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "base/number.h"
#include "config/rows/fashion.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "engine/ui/scroll_view.h"
#include "features/farm/decorations/outfits.h"
#include "game/event/ICommUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/game_client.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/tips.h"
#include "proto/farm_state.h"
#include "ui/tabs/switch_tab_item.h"

using Row = Ptr<const ResDef::HomeDecorationConfig>;
using ResDef::HomeDecorationShowType;

namespace {
constexpr int32_t kLooks = ToInt(HomeDecorationTypeDefine::Player);

// The type of decorations whose page shows themes.
int32_t ThemeType() {
  return ToInt32(FarmConstant(ResDef::HomeConstantType::FARM_PARAM_TYPE_THEME_DECORATION_ID));
}
bool Is(Row row, HomeDecorationShowType type) { return row->ShowType == ToInt(type); }
bool IsOnlyOne(int32_t type) {
  const auto row = HomeTables().GetDecorationTypeCfg(type);
  return row && row->IsOnlyOne == 1;
}

// Owned ones come first; the best clothes before the others.
auto PlaceOf(Row row) {
  const auto outfit = OutfitOf(*row);
  return std::pair(!HomeData().CheckDecorationIsUnlock(row->ID),
                   outfit ? -static_cast<int32_t>(outfit->Quality) : 0);
}

// --- the choice

void ChooseTheme(int32_t theme) {
  FarmDecorations::ByType chosen;
  for (const auto& [type, ids] : HomeData().CacheSelectedDecorationDic()) {
    for (int32_t id : ids) {
      const auto row = HomeTables().GetDecorationConfig(id);
      if (row && row->IsInTheme != 1) chosen[type].push_back(id);
    }
  }
  for (int32_t id : HomeTables().GetHomeThemeDecorationCfgList(theme)) {
    if (const auto row = HomeTables().GetDecorationConfig(id)) chosen[row->Type].push_back(id);
  }
  HomeData().CacheSelectedDecorationDic() = std::move(chosen);
}

struct Plan {
  List<int32_t> Ids;
  int32_t Locked = 0;  // how many of them the player doesn't own: what stands there now stays in their place
};
Plan PlanToSave() {
  Plan plan;
  for (const auto& [type, ids] : HomeData().CacheSelectedDecorationDic()) {
    for (int32_t id : ids) {
      const auto row = HomeTables().GetDecorationConfig(id);
      if (!row || Is(row, HomeDecorationShowType::HOME_DECORATION_TYPE_HIDE) || row->Type == ThemeType()) continue;
      const List<int32_t>& present = HomeData().GetTypeUsingDecorationIDList(row->Type);
      const bool isOwned = HomeData().CheckDecorationIsUnlock(id);
      plan.Locked += !isOwned;
      if (isOwned) {
        plan.Ids.push_back(id);
      } else if (IsOnlyOne(row->Type) && !present.empty()) {
        plan.Ids.push_back(present.front());
      }
    }
  }
  return plan;
}

struct Question {
  std::string_view Tag;  // the name under which the player can decide once for all
  std::string Title, Text;
  std::string No{}, Yes{};
};
void Ask(const Question& asked, Delegate<void()> onNo, Delegate<void()> onYes) {
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_title = asked.Title;
  question->m_content = asked.Text;
  question->m_arrBtnName = {asked.No, asked.Yes, ""};
  question->LetSkip(asked.Tag);
  question->SetClickAction(0, std::move(onNo));
  question->SetClickAction(1, std::move(onYes));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}
}  // namespace

Ptr<const ResDef::FashionConfig> OutfitOf(const ResDef::HomeDecorationConfig& row) {
  if (row.Type != kLooks || row.CostItemID > 0) return nullptr;
  return HomeData().GetFashionConfigByFarmDecorationID(row.ID);
}
bool IsOutfitSecret(const ResDef::HomeDecorationConfig& row) {
  if (row.Type != kLooks || row.CostItemID > 0) return false;
  const auto outfit = OutfitOf(row);
  const auto skins = CurPlayer() ? CurPlayer()->FashionData : nullptr;
  const auto skin = outfit && skins ? skins->GetFashionInfoByID(outfit->FashionID) : nullptr;
  return !skin || (outfit->ShowType != 0 && !skin->IsActive() && !skins->CheckCanActiveFashion(*skin));
}

// --- the window

void HomeDecorationUI::RegisterEvent() {
  using E = IHomeUI_Event;
  RefreshOn<&HomeDecorationUI::Refresh>(E::OnUsingDecorationIDChange);
  AddUIEvent<&HomeDecorationUI::OnReset>(E::ForceResetHomeDecoration);
  AddUIEvent<&HomeDecorationUI::OnClickThemeItem>(E::OnClickHomeThemeItem);
  RefreshOn<&HomeDecorationUI::Refresh>(E::OnHomeDecorationUnlock, E::OnHomeDecorationNewUnlockStateChange);
}

void HomeDecorationUI::OnCreate() {
  using enum HomeDecorationShowType;
  HomeData().ResetDecorationDic();
  for (Row row : HomeTables().GetAllDecorationCfgLis()) {
    const bool isSecret = Is(row, HOME_DECORATION_TYPE_GET_SHOW) ? !HomeData().CheckDecorationIsUnlock(row->ID)
                                                                 : IsOutfitSecret(*row);
    if (!Is(row, HOME_DECORATION_TYPE_HIDE) && !isSecret) m_offered.push_back(row);
  }
  m_cards = CreateWidget<UILoopListViewWidget<HomeDecorationCardItem>>(m_scrollCards->GetNode());
  const auto& pages = HomeTables().GetAllDecorationParentTypeCfgList();
  ShowAll(m_bigTabs, pages, m_tfBigTabs, Handle<Node>(m_itemBigTab), [&](SwitchTabItem& tab, auto& page) {
    tab.UpdateTabName(page->ParentTypeName, false);
    tab.SetTabIcon(page->SelectIcon, page->UnSelectIcon);
    tab.BindClickEvent<&HomeDecorationUI::OnBigTab>(this, int32_t{page->ParentType});
  });
  ShowRed();
  GameEvent::Get<IHomeUI>().OnDecorationUIOpen();
}

// Whatever wasn't saved is forgotten, however the window closes.
void HomeDecorationUI::OnDestroy() {
  if (!m_isSaved && HomeData().IsChangeDecorations()) Discard();
  GameEvent::Get<IHomeUI>().OnDecorationUIClose();
}

void HomeDecorationUI::InitUI(int32_t parentType, int32_t type) {
  const auto& types = HomeTables().GetAllDecorationTypeConfigList();
  if (parentType == 0 && !types.empty()) parentType = types.front()->ParentType;
  m_wantedType = type;
  for (const auto& tab : m_bigTabs) {
    if (tab->EventParam1<int32_t>() == parentType) OnBigTab(tab);
  }
}

void HomeDecorationUI::Refresh() {
  ShowRed();
  ShowCards();
}

// What the player had chosen is gone, and the theme with it: it can be chosen again.
void HomeDecorationUI::OnReset() {
  m_theme = 0;
  RefreshSoon<&HomeDecorationUI::Refresh>();
}

// --- tabs

void HomeDecorationUI::OnBigTab(Handle<SwitchTabItem> tab) {
  const auto parentType = tab->EventParam1<int32_t>();
  if (parentType == m_parentType) return;
  m_parentType = parentType;
  for (const auto& each : m_bigTabs) each->SetState(each == tab);
  ShowBigPage(parentType);
  GameEvent::Get<IHomeUI>().SelectDecorationTab(static_cast<uint8_t>(parentType));
}

void HomeDecorationUI::ShowBigPage(int32_t parentType) {
  const auto types = HomeTables().GetDecorationTypeCfgListByBigType(parentType);
  m_tfTypeTabs->SetActive(types.Count() > 1);
  ShowAll(m_typeTabs, types, m_tfTypeTabs, Handle<Node>(m_itemTypeTab), [&](SwitchTabItem& tab, auto& type) {
    tab.UpdateTabName(type->TypeName, false);
    tab.BindClickEvent<&HomeDecorationUI::OnTypeTab>(this, int32_t{type->Type});
  });
  ShowRed();
  const bool hasWanted =
      std::ranges::any_of(types, [this](const auto& type) { return type->Type == m_wantedType; });
  if (!types.empty()) ShowType(hasWanted ? std::exchange(m_wantedType, 0) : types.front()->Type);
}

void HomeDecorationUI::OnTypeTab(Handle<SwitchTabItem> tab) {
  const auto type = tab->EventParam1<int32_t>();
  if (type != m_type) ShowType(type);
}
void HomeDecorationUI::ShowType(int32_t type) {
  m_type = type;
  m_theme = 0;
  for (const auto& each : m_typeTabs) each->SetState(each->EventParam1<int32_t>() == type);
  ShowCards();
  m_cards->LoopRectView->ResetListView();
}

void HomeDecorationUI::ShowRed() {
  for (const auto& tab : m_bigTabs) {
    tab->SetRedNote(HomeData().HasNewUnlockDecorationByBigType(tab->EventParam1<int32_t>()));
  }
  for (const auto& tab : m_typeTabs) {
    tab->SetRedNote(HomeData().HasNewUnlockDecorationByType(tab->EventParam1<int32_t>()));
  }
}

// --- cards

List<DecorationCard> HomeDecorationUI::Cards() const {
  const bool isNameOnTop = m_typeTabs.size() > 1;
  List<DecorationCard> cards;
  if (m_type == ThemeType()) {
    for (const auto& theme : HomeTables().GetHomeThemeCfgList()) {
      if (theme->IsHide == 1) continue;
      cards.push_back({.Theme = theme, .IsSelected = theme->ThemeID == m_theme, .IsNameOnTop = isNameOnTop});
    }
    return cards;
  }
  const auto type = HomeTables().GetDecorationTypeCfg(m_type);
  if (!type) return cards;
  RowList<ResDef::HomeDecorationConfig> rows;
  for (const auto& row : m_offered) {
    if (row->Type == m_type) rows.push_back(row);
  }
  std::ranges::stable_sort(rows, {}, &PlaceOf);
  const List<int32_t>& chosen = HomeData().CacheSelectedDecorationDic()[m_type];
  if (type->MustHaveOne == 0) cards.push_back({.IsNameOnTop = isNameOnTop});
  for (const auto& row : rows) {
    cards.push_back({.Row = row, .IsSelected = chosen.Contains(row->ID), .IsNameOnTop = isNameOnTop});
  }
  return cards;
}
void HomeDecorationUI::ShowCards() {
  m_cards->ShowAll(Cards(), [this](HomeDecorationCardItem& card, const DecorationCard& shown) {
    card.InitItem(shown);
    card.BindClickEvent<&HomeDecorationUI::OnCard>(this);
  });
}

void HomeDecorationUI::OnCard(Handle<HomeDecorationCardItem> item) {
  const DecorationCard card = item->Shown();
  if (card.Theme) {
    if (!card.IsSelected) OnClickThemeItem(card.Theme->ThemeID);
    return;
  }
  Choose(card);
  ShowCards();
}
// A tap on a theme counts only on the page that offers themes.
void HomeDecorationUI::OnClickThemeItem(int32_t theme) {
  if (m_type != ThemeType() || HomeTables().GetHomeThemeDecorationCfgList(theme).empty()) return;
  m_theme = theme;
  ChooseTheme(theme);
  GameEvent::Get<IHomeUI>().RefreshHomeThemeWidget();
  ShowCards();
}

void HomeDecorationUI::Choose(const DecorationCard& card) {
  constexpr int32_t kLook = ToInt(ResDef::HomeDecorationFuncType::HOME_DECORATION_FUNC_TYPE_ZHUJUE_FASHION);
  if (!card.Row) GameEvent::Get<IHomeUI>().OnClickEmptyHomeDecorationItem(m_type);
  const int32_t id = card.Row ? card.Row->ID : 0;
  if (card.IsSelected && IsOnlyOne(m_type)) {
    // A guide may ask for a decoration that is chosen already, so the event comes in any case.
    if (card.Row) GameEvent::Get<IHomeUI>().SelectDecorationItem(id);
    return;
  }
  List<int32_t>& chosen = HomeData().CacheSelectedDecorationDic()[m_type];
  if (!card.Row || IsOnlyOne(m_type)) chosen.clear();
  if (card.Row && !chosen.Remove(id)) chosen.push_back(id);
  if (card.Row) GameEvent::Get<IHomeUI>().SelectDecorationItem(id);
  if (card.Row && card.Row->Func.FuncValue == kLook) GameEvent::Get<IHomeUI>().RefreshXiaoRenFashion(card.Row);
  GameEvent::Get<IHomeUI>().OnClickHomeDecorationItem(m_type, card.Row);
  HomeData().TryDeleteNewUnlockDecoration(id);
}

// --- saving

void HomeDecorationUI::Save(bool asksFirst) {
  constexpr int32_t kSaved = 21104002, kTitle = 21006052, kSkipsLocked = 21006053;
  const Plan plan = PlanToSave();
  if (!HomeData().IsChangeDecorations()) {
    ShowDone(kSaved);
    return Close();
  }
  if (plan.Locked == 0 || !asksFirst) return Send();
  Ask({"HomeDecorationSavePlanTip", G::R(kTitle), G::R(kSkipsLocked, plan.Locked), G::R(texts::kCancel),
       G::R(texts::kOk)},
      Delegate<void()>::Of<&UIWindow::Close>(this), Delegate<void()>::Of<&HomeDecorationUI::Send>(this));
}
// Until the server has agreed the editor stays open: without a line, or after a refusal, he would lose his choice.
void HomeDecorationUI::Send() {
  constexpr int32_t kNothingToSave = 21110010;
  const Plan plan = PlanToSave();
  const bool hasLocked = plan.Locked != 0;
  if (hasLocked && plan.Ids.empty()) {
    ShowTip(kNothingToSave);
    return Close();
  }
  // Dust rises for what is new on the farm. Once the server has answered, nothing is; without a line nothing
  // comes.
  if (GameClient::Instance().IsEntered()) GameEvent::Get<IHomeUI>().OnSaveHomeDecoration();
  HomeNetMgr::Instance().HomeDecorationUsingReq(
      plan.Ids, Delegate<void()>::Fn(this, [this, hasLocked] { OnSaved(hasLocked); }));
}
void HomeDecorationUI::OnSaved(bool hasLocked) {
  constexpr int32_t kSaved = 21104002, kSavedWithoutLocked = 21110009;
  m_isSaved = !hasLocked;  // what he doesn't own leaves the farm with the editor
  ShowDone(hasLocked ? kSavedWithoutLocked : kSaved);
  Close();
}
void HomeDecorationUI::Discard() {
  HomeData().ResetDecorationDic();
  GameEvent::Get<IHomeUI>().ForceResetHomeDecoration(m_type, nullptr);
}

void HomeDecorationUI::OnClickBlockerBtn() { HomeData().IsChangeDecorations() ? Save(false) : Close(); }
void HomeDecorationUI::OnClickCloseBtn() {
  constexpr int32_t kTitle = 21006054, kQuestion = 21006055, kNo = 21006056, kYes = 21006057;
  if (!HomeData().IsChangeDecorations()) return Close();
  Ask({"HomeDecorationCloseTip", G::R(kTitle), G::R(kQuestion), G::R(kNo), G::R(kYes)},
      Delegate<void()>::Of<&UIWindow::Close>(this),
      Delegate<void()>::Of<&HomeDecorationUI::OnClickSavePlanBtn>(this));
}
void HomeDecorationUI::OnClickResetBtn() {
  constexpr int32_t kTitle = 21006050, kQuestion = 21006051;
  if (!HomeData().IsChangeDecorations()) return;
  Ask({"HomeDecorationResetTip", G::R(kTitle), G::R(kQuestion), G::R(texts::kCancel), G::R(texts::kOk)}, {},
      Delegate<void()>::Of<&HomeDecorationUI::Discard>(this));
}

// --- for the tutorial

Handle<Node> HomeDecorationUI::GetBigTabItem(int32_t parentType) const {
  for (const auto& tab : m_bigTabs) {
    if (tab->EventParam1<int32_t>() == parentType) return tab->m_go;
  }
  return nullptr;
}
// A guide lets him touch nothing else: a card that he has pushed out of sight comes back.
Handle<Node> HomeDecorationUI::GetCardItem(int32_t decorationID) const {
  const List<DecorationCard> cards = Cards();
  const auto wanted = std::ranges::find_if(
      cards, [=](const DecorationCard& card) { return card.Row && card.Row->ID == decorationID; });
  if (wanted == cards.end()) return nullptr;
  const auto index = static_cast<int32_t>(wanted - cards.begin());
  LoopListView& list = *m_cards->LoopRectView;
  if (!m_scrollCards->IsDragged()) list.MovePanelToItemIndex(index);
  const LoopListItem* row = list.GetShownItemByItemIndex(index);
  return row ? row->GetNode() : nullptr;
}
