// The window itself: above, what the player has chosen, below, a page for each kind.
#include "config/rows/fashion.h"
#include "config/rows/function.h"
#include "config/rows/title.h"
#include "features/role/style/role_style_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IFashionUI.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/currency/currency_display_block.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/skin_item/background.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::FashionType;
using ResDef::FuncType;
using Page = RoleStyleSettingPageType;

namespace {
constexpr uint32_t kGoldAndDiamonds = 12;

struct PageOf {
  Page Type;
  FuncType Function;
};
constexpr PageOf kPages[] = {{Page::Decoration, FuncType::FUNC_TYPE_ROLE_DECORATION},
                             {Page::Bg, FuncType::FUNC_TYPE_ROLE_BG},
                             {Page::Title, FuncType::FUNC_TYPE_TITLE}};
}  // namespace

void StyleGain::Init(const ResDef::ResAttrImpactData& attribute, bool isForPlants) {
  constexpr int32_t kHp = 2;
  auto info = AttrHelper::GetAttrDisplayInfo(attribute);
  Show(info.has_value());
  if (!info) return;
  UISpriteHelper::SetSprite(m_imgIcon, info->iconName);
  const std::string whose = isForPlants                 ? G::R(texts::kAllPlants)
                            : attribute.DataType <= kHp ? G::R(texts::kHero)
                                                        : "";
  m_textGain->SetText(Format("{0}{1}+{2}", whose, info->attrName, info->strVal));
}

void RoleStyleSettingUI::BindMemberProperty() {
  m_initBgName = m_imgBg->Shows.Name();
  CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrencyParent)->SetShowType(kGoldAndDiamonds);
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPanelNode, this);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&RoleStyleSettingUI::OnSwitchPage>(this));
  CreateTabs();
  RefreshRed();
}
void RoleStyleSettingUI::CreateTabs() {
  for (const PageOf& page : kPages) {
    auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(page.Function));
    if (!row || !FuncOpenMgr::Instance().CheckFuncOpen(page.Function)) continue;
    auto id = static_cast<int32_t>(page.Type);
    if (page.Type == Page::Decoration) m_pages->BindChildPage<DecorationSettingPage>(id, row->FuncNameID);
    if (page.Type == Page::Bg) m_pages->BindChildPage<BgSettingPage>(id, row->FuncNameID);
    if (page.Type == Page::Title) m_pages->BindChildPage<TitleSettingPage>(id, row->FuncNameID);
    m_pages->CreateSingleTab<SwitchTabItem>(id, m_itemTab);
    m_pages->SetTabIcon(id, row->FuncSelectIcon, row->FuncIcon);
    m_curShowTypes.push_back(id);
  }
}
void RoleStyleSettingUI::RegisterEvent() {
  using Self = RoleStyleSettingUI;
  AddUIEvent<&Self::OnSelectHeadItem>(IRoleStyleSettingUI_Event::SelectHeadItem);
  AddUIEvent<&Self::RefreshRed>(IRoleStyleSettingUI_Event::UpdateHeadInfo);
  AddUIEvent<&Self::OnSelectFashionItemChange>(IFashionUI_Event::OnSelectFashionItemChange);
  AddUIEvent<&Self::RefreshRed>(IFashionUI_Event::UpdateFashionData);
  AddUIEvent<&Self::RefreshRed>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddMoneyEvent<&Self::RefreshRed>();
}
void RoleStyleSettingUI::OnCreate() {
  SetFit(m_rectContent, true, 0, true, 0);
  GameEvent::Get<IRoleStyleSettingUI>().ShowGameClubButton(false);
}
void RoleStyleSettingUI::OnDestroy() { GameEvent::Get<IRoleStyleSettingUI>().ShowGameClubButton(true); }

void RoleStyleSettingUI::SwitchPage(RoleStyleSettingPageType pageType, uint32_t param) {
  if (m_curShowTypes.empty()) return;
  int32_t id = pageType == Page::None ? m_curShowTypes[0] : static_cast<int32_t>(pageType);
  if (!m_curShowTypes.Contains(id)) return;
  m_pages->SwichPage(id);
  auto decorations = m_pages->GetChildPage<DecorationSettingPage>();
  if (param != 0 && id == static_cast<int32_t>(Page::Decoration) && decorations) {
    decorations->SwitchPage(static_cast<HeadUIType>(param));
  }
}
void RoleStyleSettingUI::OnSwitchPage(int32_t, int32_t page) {
  bool isBackground = page == static_cast<int32_t>(Page::Bg);
  m_goRoleModel->SetActive(isBackground);
  if (!isBackground) return UISpriteHelper::SetSprite(m_imgBg, m_initBgName), void();
  if (m_bgRoleModel) return;
  m_bgRoleModel = CreateWidgetByType<UIActorWidget>(m_goRoleModel);
  m_bgRoleModel->UpdateCurPlayerModel(0, 0);
}

// --- What is chosen

void RoleStyleSettingUI::ShowOnly(UIWindowBase* widget) {
  if (m_head) m_head->Show(m_head.Get() == widget);
  if (m_bubble) m_bubble->Show(m_bubble.Get() == widget);
  if (m_title) m_title->Show(m_title.Get() == widget);
}

void RoleStyleSettingUI::OnSelectHeadItem(Ref<PlayerHeadItemParam> item) {
  if (!item) return;
  if (!m_head) {
    m_head = CreateWidgetByType<PlayerHeadItem>(m_tfHeadNode);
    m_head->SetSelfValue();
    m_head->SetIconBtnCanClick(false);
    m_head->ActiveSex(false);
  }
  Preview shown;
  if (item->m_headImgSelectPageType == HeadUIType::Head_IconPage) {
    m_curHeadIconParam = item;
    ShowOnly(m_head.Get());
    m_head->SetHeadImg(item);
    shown.Name = G::R(20080013);
    if (auto row = item->m_headConfig) {
      shown = {.Name = row->Name, .ValidTime = std::max<int64_t>(row->ValidTime, 0)};
      if (!item->IsActive()) shown.Description = row->Desc;
    }
  } else if (auto frame = item->m_headFrameConfig) {
    ShowOnly(m_head.Get());
    m_curHeadIconParam ? m_head->SetHeadImg(m_curHeadIconParam) : m_head->SetSelfValue();
    m_head->SetFrame(item);
    shown = {frame->Name, frame->Desc, std::max<int64_t>(frame->ValidTime, 0), frame->ImpactData,
             frame->ExtraAttr};
  } else if (auto bubble = item->m_chatFrameConfig) {
    if (!m_bubble) m_bubble = CreateWidgetByType<ChatBubbleItem>(m_tfHeadNode);
    ShowOnly(m_bubble.Get());
    m_bubble->InitItem(*item);
    shown = {bubble->Name, item->IsActive() ? "" : bubble->Desc, std::max<int64_t>(bubble->ValidTime, 0),
             bubble->ImpactData, bubble->ExtraAttr};
  } else if (auto title = item->m_titleConfig) {
    if (!m_title) m_title = CreateWidgetByType<CommTitleWidget>(m_tfHeadNode);
    ShowOnly(m_title.Get());
    m_title->Init(title, false, false);
    shown = {title->TitleName, item->IsActive() ? "" : title->Desc, std::max<int64_t>(title->Duration, 0),
             title->AttrList, title->ExtraAttr};
  }
  ShowInfo(shown);
}

void RoleStyleSettingUI::OnSelectFashionItemChange(FashionType type, Ref<FashionInfo> skin) {
  if (type != FashionType::BgFashionType || !skin || !CurPlayer()) return;
  SetBgFashion(m_imgBg, skin->FashionID(), CurPlayer()->BodyType);
  ShowOnly(nullptr);
  Preview shown;
  if (auto row = skin->FashionCfgData.FashionConfig) shown.Name = row->Name;
  if (auto star = skin->FashionCfgData.FashionUpStarConfig) shown.Own = star->ImpactData;
  ShowInfo(shown);
}

void RoleStyleSettingUI::ShowInfo(const Preview& shown) {
  constexpr int32_t kForEver = 20080015, kHours = 20080014;
  constexpr int64_t kHour = 3600;
  m_textHeadName->SetText(shown.Name);
  m_textHeadDesc->SetActive(!shown.Description.empty());
  m_textHeadDesc->SetText(shown.Description);
  m_goTimeLimit->SetActive(shown.ValidTime >= 0);
  m_textTimeLimit->SetText(shown.ValidTime < 1 ? G::R(kForEver) : G::R(kHours, shown.ValidTime / kHour));
  using Impact = ResDef::ResAttrImpactData;
  std::vector<std::pair<const Impact*, bool>> gains;
  for (const Impact& attribute : shown.Own) {
    if (attribute.DataType != 0) gains.push_back({&attribute, false});
  }
  for (const Impact& attribute : shown.ForPlants) {
    if (attribute.DataType == 0) continue;
    gains.push_back({&attribute, true});
    break;  // the first attribute stands for all of them
  }
  m_tfAttrs->SetActive(!gains.empty());
  ShowAll(m_gains, gains, m_tfAttrs, m_itemAttr,
          [&](auto& item, auto& gain) { item.Init(*gain.first, gain.second); });
}

void RoleStyleSettingUI::RefreshRed() {
  const HeadDataMgr& heads = HeadDataMgr::Instance();
  constexpr auto kBackground = FashionType::BgFashionType;
  for (int32_t id : m_curShowTypes) {
    bool isRed = id == static_cast<int32_t>(Page::Title) ? heads.HaveCanActiveTitleIcon()
                 : id == static_cast<int32_t>(Page::Bg)
                     ? CurPlayer() && CurPlayer()->FashionData->CheckAllCanActiveFashionByType(kBackground)
                     : heads.HaveCanActiveFrame() || heads.HaveCanActiveChatIcon();
    m_pages->SetTabRedNode(id, isRed);
  }
}

// --- what the game knows of these windows

namespace {
struct RoleStyleSettingUIController : IUiController {
  void RegUIMessage() override {
    using Self = RoleStyleSettingUIController;
    GameEvent::AddListener<&Self::ShowRoleStyleSettingUI>(IRoleStyleSettingUI_Event::ShowRoleStyleSettingUI, this);
    GameEvent::AddListener<&Self::ShowPlayerChooseLocalPhotoUI>(
        IRoleStyleSettingUI_Event::ShowPlayerChooseLocalPhotoUI, this);
  }
  void ShowRoleStyleSettingUI(RoleStyleSettingPageType pageType, uint32_t param) {
    UISys::Mgr().ShowWindowAsync<RoleStyleSettingUI>(
        [&](Handle<RoleStyleSettingUI> window) { window->SwitchPage(pageType, param); }, false, false);
  }
  void ShowPlayerChooseLocalPhotoUI() { UISys::Mgr().ShowWindow<PlayerChooseLocalPhotoUI>(); }
};
}  // namespace

void InGame_role_style() {
  AddController<RoleStyleSettingUIController>();
  RegisterWindows<RoleStyleSettingUI, PlayerChooseLocalPhotoUI>();
}
