#include "config/rows/equip.h"
#include "config/rows/function.h"
#include "features/role/bag/bag.h"
#include "features/role/gems/gem_panel.h"
#include "features/role/page/role_page_ui.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/event/IFashionUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/player_card/com_character_info_widget.h"
#include "ui/skin_item/background.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"

namespace {
using ResDef::FuncType;

// The buttons in their order on the page. Each appears with its function, once its window is in the game.
struct WayToGrow {
  EquipBtnType Type;
  FuncType Function;
};
constexpr WayToGrow kWays[] = {
    {EquipBtnType::Gun, FuncType::FUNC_TYPE_GUN},
    {EquipBtnType::Fashion, FuncType::FUNC_TYPE_FASHION},
    {EquipBtnType::Pet, FuncType::FUNC_TYPE_PET},
    {EquipBtnType::Style, FuncType::FUNC_TYPE_ROLE_STYLE},
    {EquipBtnType::DuanZao, FuncType::FUNC_TYPE_EQUIP},
    {EquipBtnType::JingJie, FuncType::FUNC_TYPE_JINGJIE},
    {EquipBtnType::FuWen, FuncType::FUNC_TYPE_FU_WEN},
    {EquipBtnType::KeYin, FuncType::FUNC_TYPE_ELEMENT_ENGRAVE},
    {EquipBtnType::AoShu, FuncType::FUNC_TYPE_AO_SHU},
    {EquipBtnType::ShengWu, FuncType::FUNC_TYPE_SHENGWU},
    {EquipBtnType::Huashen, FuncType::FUNC_TYPE_BIANSHEN},
};

std::vector<WayToGrow> OpenWays() {
  auto isOpen = [](FuncType function) { return FuncOpenMgr::Instance().CheckFuncOpen(function); };
  std::vector<WayToGrow> open;
  for (const WayToGrow& way : kWays) {
    bool isHere = isOpen(way.Function) ||
                  (way.Type == EquipBtnType::JingJie && isOpen(FuncType::FUNC_TYPE_CHARACTER_TALENT));
    if (isHere) open.push_back(way);
  }
  return open;
}
bool CanGrow() {
  std::vector<WayToGrow> open = OpenWays();
  return std::any_of(open.begin(), open.end(), [](const WayToGrow& way) { return IsRed(way.Function); });
}

struct EquipFuncBtnItem : Bound<EquipFuncBtnItem, EquipFuncBtnItemView, UIEventItem<EquipFuncBtnItem>> {
  void Init(const WayToGrow& way) {
    auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(way.Function));
    UISpriteHelper::SetSprite(m_imgFunc, row ? row->FuncIcon : "zb_btn_yigui");
    m_textFunc->SetText(row ? row->FuncNameID : "");
    ShowRedPoint(m_tfRed, way.Function);
    m_type = way.Type;
    BindClickEvent<&EquipFuncBtnItem::OnClick>(this);
  }

 private:
  void OnClick(Handle<EquipFuncBtnItem>) { UIJumpHelper::JumpEquipPageFuncBtn(m_type, 0, 0); }
  EquipBtnType m_type{};
};

// The quality and the stars that all pieces of gear reach, and how well the player's skins go together.
struct EquipExtraInfo : Bound<EquipExtraInfo, EquipExtraInfoView, UIWindowWidget> {
  void Refresh() {
    constexpr int32_t kGrade = 20230019;
    const EquipData& gear = *CurPlayer()->EquipData;
    UISpriteHelper::SetSprite(m_imgSuit, UICommonCfg::GetQualityEquipSuit(gear.GetEquippedMinQuality()));
    m_textSuit->SetText(G::R(kGrade, gear.GetEquippedMinPinJie()));
    Ref<ItemInfo> least = gear.GetMinStarLvInfo();
    UISpriteHelper::SetSprite(m_imgStar, UICommonCfg::GetEquipStarImageName(least, true));
    auto suit = least->GetEquipMinStarLvSuitConfig();
    if (suit) m_textStar->SetText(G::R(texts::kLevel, suit->Level));
    m_btnYuanFen->SetActive(FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_FASHION_YUANFEN));
    m_textYuanFen->SetText(Format("{0}", CurPlayer()->FashionData->GetFashionYuanFenScore()));
  }
  void OnClickSuitBtn() { OpenWindow("AddAttrDetailMainUI", {1}); }
  void OnClickStarBtn() { OpenWindow("EquipJuexingSuitUI"); }
  void OnClickYuanFenBtn() { OpenWindow("FashionYuanFenUI"); }
};

struct EquipPage : Bound<EquipPage, EquipPageView, MainPage> {
  void BindMemberProperty() override {
    m_bagNode = CreateWidget<EquipPageBagNode>(m_itemBagNode);
    m_extraInfo = CreateWidget<EquipExtraInfo>(m_itemEquipExtraInfo);
    GiveRoomToFigure(m_bagNode->GetScrollRectFitOffset());
  }
  void RegisterEvent() override {
    AddUIEvent<&EquipPage::OnFunctionOpens>(IFuncOpenLogic_Event::OnFuncOpenDataChange);
    AddUIEvent<&EquipPage::ShowBackground>(IFashionUI_Event::UpdateFashionData);
    AddUIEvent<&EquipPage::ShowGemTips>(IEquipUI_Event::ShowGemTips);
    using Actor = IActorLogicEvent_Event;
    RefreshOn<&EquipPage::RefreshAllRedPoint>(Actor::OnMainPlayerBagDataChange, Actor::OnMainPlayerEquipChange,
                                              Actor::OnMainPlayerLevelChange,
                                              IFashionUI_Event::UpdateFashionYuanFenData);
    RefreshOnMoney<&EquipPage::RefreshAllRedPoint>();
  }
  void OnCreate() override {
    constexpr float kTitle = 0.8f;
    m_character = CreateWidgetByType<ComCharacterInfoWidget>(m_tfEquipNode);
    m_character->InitPlayerData(true);
    m_character->ShowCurPlayerTitleWidget(kTitle);
    m_scrollFuncBtns->OnChange.Add(Delegate<void(Vec2)>::Of<&EquipPage::OnScroll>(this));
    ShowBackground();
    ShowWays();
    if (!CurPlayer()) return;
    RefreshAllRedPoint();
    CurPlayer()->EquipData->ClickTab(EquipPageTabType::Material);  // the first tab of the bag counts as seen
    GameEvent::Get<IEquipUI>().ClickTab();
  }

  void OnUpdate() override { ShowArrowRed(); }
  void ShowPart(int32_t part) override { m_bagNode->ShowChooseTapTypeItems(static_cast<EquipPageTabType>(part)); }
  bool IsMenuOpen() override { return IsFilterOpen() || (m_gemTips && m_gemTips->Visible()); }
  void CloseMenu() override { IsFilterOpen() ? m_bagNode->OnClickCloseDDBtn() : ShowGemTips(nullptr, false); }

  void OnClickEquipBtn() { UIJumpHelper::JumpEquipPageFuncBtn(EquipBtnType::DuanZao, 0, 0); }
  void OnClickLeftBtn() { ScrollTo(FirstInView() - 1); }
  void OnClickRightBtn() { ScrollTo(FirstInView() + 1); }

 private:
  static constexpr int32_t kInView = 7;

  void ShowBackground() { SetSelfBgFashion(m_imgBg); }
  // When the page is higher than the bag needs, the figure above gets the rest.
  void GiveRoomToFigure(float room) {
    constexpr float kLargest = 1.12f;
    Rect& figure = *m_rectFigure->GetRect();
    float scale = std::min(m_tfEquipNode->Scale.x * (1 + room / figure.SizeDelta.y), kLargest);
    figure.SetOffsets({figure.OffsetMin().x, figure.OffsetMin().y - room}, figure.OffsetMax());
    m_tfEquipNode->Scale = {scale, scale, 1};
    m_rectFunctions->GetRect()->Anchored.y -= room;
    m_rectBag->GetRect()->SizeDelta.y -= room;
  }

  bool IsFilterOpen() const { return m_bagNode->m_goTitleNode->ActiveSelf(); }
  void RefreshAllRedPoint() {
    if (!CurPlayer()) return;
    const EquipData& gear = *CurPlayer()->EquipData;
    m_btnEquip->SetActive(FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_EQUIP));
    m_tfEquipBtnRedPoint->SetActive(gear.CheckCanLv() || gear.CheckCanUpQuality() || gear.CheckCanAwaken());
    m_extraInfo->Refresh();
  }

  void ShowGemTips(Ref<ItemInfo> gem, bool isShown) {
    if (!isShown) {
      m_bagNode->ClearSelection();
      return m_gemTips ? m_gemTips->Show(false) : void();
    }
    if (!m_gemTips) m_gemTips = CreateWidgetByType<GemTipsUI>(m_tfGemTipRoot);
    m_gemTips->Init(gem);
  }
  void OnFunctionOpens() {
    ShowWays();
    RefreshSoon<&EquipPage::RefreshAllRedPoint>();
  }
  void ShowWays() {
    m_ways = OpenWays();
    ShowAll(m_buttons, m_ways, m_tfFuncBtns, m_itemFuncBtn, &EquipFuncBtnItem::Init);
    m_rectFunctions->SetActive(!m_ways.empty());
    m_scrollFuncBtns->Horizontal = Count() > kInView;
    ScrollTo(0);
  }

  int32_t Count() const { return static_cast<int32_t>(m_ways.size()); }
  int32_t FirstInView() const {
    auto hidden = static_cast<float>(std::max(Count() - kInView, 0));
    return static_cast<int32_t>(std::lround(m_scrollFuncBtns->NormalizedPosition().x * hidden));
  }
  void ScrollTo(int32_t first) {
    int32_t hidden = std::max(Count() - kInView, 0);
    float place = static_cast<float>(std::clamp(first, 0, hidden)) / static_cast<float>(std::max(hidden, 1));
    if (hidden > 0) m_scrollFuncBtns->SetNormalizedPosition({place, 0});
    OnScroll({place, 0});
  }
  void OnScroll(Vec2 place) {
    constexpr float kEnd = 0.05f;
    bool isLong = Count() > kInView;
    m_btnLeft->SetActive(isLong && place.x > kEnd);
    m_btnRight->SetActive(isLong && place.x < 1 - kEnd);
  }
  // Shows whether buttons outside the strip are red. Called each frame while the page is seen: the red points know
  // the answers.
  void ShowArrowRed() {
    if (!m_go->Active()) return;
    int32_t first = FirstInView();
    m_tfLeftRed->SetActive(IsAnyRed(0, first));
    m_tfRightRed->SetActive(IsAnyRed(first + kInView, Count()));
  }
  bool IsAnyRed(int32_t from, int32_t to) const {
    for (int32_t i = from; i < to; ++i) {
      if (IsRed(m_ways[static_cast<size_t>(i)].Function)) return true;
    }
    return false;
  }

  std::vector<WayToGrow> m_ways;
  std::vector<Handle<EquipFuncBtnItem>> m_buttons;
  Handle<ComCharacterInfoWidget> m_character;
  Handle<EquipPageBagNode> m_bagNode;
  Handle<EquipExtraInfo> m_extraInfo;
  Handle<GemTipsUI> m_gemTips;
};
}  // namespace

void InGame_role_page() {
  AddMainPage<EquipPage>(GameMainButton::BtnEquip);
  AddRedPoint(FuncType::FUNC_TYPE_ROLE, &CanGrow, IFuncOpenLogic_Event::OnFuncOpenDataChange);
}
