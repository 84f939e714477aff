#include "features/role/skins/skin_page.h"

#include <tuple>

#include "config/rows/build.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "features/role/skins/skin_gains.h"
#include "features/role/skins/star_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFashionUI.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/skins/fashion_net_mgr.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"

using ResDef::FashionType;
using Skin = SkinPage::Skin;
using Skins = PlayerFashionData::Skins;

// --- which skins are shown, and in which order

namespace {
bool MayBeSeen(const FashionInfo& skin) {
  const auto show = static_cast<FashionShowType>(skin.FashionCfgData.ShowType());
  return show == FashionShowType::Show ||
         (show == FashionShowType::ActiveConditionShow &&
          (skin.IsActive() || CurPlayer()->FashionData->CheckCanActiveFashion(skin)));
}
// Orders skins: what the player wears or could unlock comes first.
Skins InOrder(const Skins& skins) {
  struct Ranked {
    std::tuple<bool, bool, bool, bool, bool, int32_t, uint32_t> Rank;
    Skin Of;
  };
  std::vector<Ranked> ranked;
  for (const Skin& skin : skins) {
    ranked.push_back(
        {{!skin->IsWearing(), !CurPlayer()->FashionData->CheckCanActiveFashion(*skin), !skin->IsCanUpStar(),
          !skin->IsActive(), !skin->IsMaxStar(), -skin->FashionCfgData.FashionQuality(), skin->FashionID()},
         skin});
  }
  std::sort(ranked.begin(), ranked.end(), [](const Ranked& a, const Ranked& b) { return a.Rank < b.Rank; });
  Skins sorted;
  for (Ranked& each : ranked) sorted.push_back(std::move(each.Of));
  return sorted;
}
}  // namespace

// --- the page

void SkinPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<SkinPageNodeItemGroup>>(m_scrollFashion->GetNode());
  m_element = CreateWidget<PlantAttrTypeItem>(m_itemFahionAttrType);
  m_stars = CreateWidget<FashionStarNode>(m_itemStarNode);
  m_cost = CreateWidget<PlantUpLvCostItem>(m_itemCost);
  m_video = CreateWidget<VideoBtnItem>(m_itemVideoBtn);
}
void SkinPage::RegisterEvent() {
  RefreshOn<&SkinPage::RefreshCurrentChildPage>(IFashionUI_Event::UpdateFashionData);
  AddUIEvent<&SkinPage::OnSelect>(IFashionUI_Event::OnSelectFashionItemChange);
  AddUIEvent<&SkinPage::ShowBonds>(IFashionUI_Event::UpdateFashionYuanFenData);
  AddMoneyEvent<&SkinPage::ShowBonds>();
  RefreshOn<&SkinPage::OnBag>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void SkinPage::OnBag() {
  ShowCards();
  if (m_selected) ShowButtons();
}

void SkinPage::RefreshCurrentChildPage() {
  if (!CurPlayer()) return;
  const Kind kind = TheirKind();
  m_skins = CurPlayer()->FashionData->GetFashionInfosByFashionType(kind.Type, false, true);
  std::erase_if(m_skins, [](const Skin& skin) { return !MayBeSeen(*skin); });
  m_skins = InOrder(m_skins);
  const auto owned =
      std::count_if(m_skins.begin(), m_skins.end(), [](const Skin& skin) { return skin->IsActive(); });
  m_textUnlockCnt->SetText(G::R(kind.Owned, static_cast<int32_t>(owned), m_skins.Count()));
  if (!m_selected && !m_skins.empty()) Select(m_skins[0]);
  ShowCards();
  ShowSelected();
}

void SkinPage::ShowCards() {
  ShowGrid(*m_list, m_skins, 4, [this](FashionCardItem& card, const Skin& skin) {
    card.Refresh(skin);
    card.SetSelect(m_selected ? m_selected->FashionID() : 0);
    card.BindClickEvent<&SkinPage::OnClickCard>(this);
  });
}
void SkinPage::OnClickCard(Handle<FashionCardItem> card) {
  if (card->FashionInfo() && card->FashionInfo() != m_selected) Select(card->FashionInfo());
}
void SkinPage::Select(const Skin& skin) const {
  GameEvent::Get<IFashionUI>().OnSelectFashionItemChange(TheirKind().Type, skin);
}
void SkinPage::OnSelect(FashionType type, Ref<FashionInfo> skin) {
  if (type != TheirKind().Type) return;
  m_selected = skin;
  for (Handle<SkinPageNodeItemGroup> row : m_list->GetItemList()) {
    for (const Handle<FashionCardItem>& card : row->GetItemList()) card->SetSelect(skin ? skin->FashionID() : 0);
  }
  ShowSelected();
}

int32_t SkinPage::Place() const {
  auto found = std::find(m_skins.begin(), m_skins.end(), m_selected);
  return found == m_skins.end() ? -1 : static_cast<int32_t>(found - m_skins.begin());
}
Skin SkinPage::Neighbour(int32_t step) const {
  const int32_t place = Place() + step;
  return place >= 0 && place < m_skins.Count() ? m_skins[static_cast<size_t>(place)] : nullptr;
}
void SkinPage::Step(int32_t step) {
  if (Skin next = Neighbour(step)) Select(next);
}

// --- the selected skin

bool SkinPage::IsDefaultGun() const {
  return m_selected->FashionID() == FashionUIHelper::GetDefalutWeaponFashionID();
}

void SkinPage::ShowSelected() {
  if (!m_selected) return;
  m_btnLeft->SetActive(Neighbour(-1) != nullptr);
  m_btnRight->SetActive(Neighbour(1) != nullptr);
  if (Ptr<const ResDef::FashionConfig> row = m_selected->FashionCfgData.FashionConfig) {
    m_element->ShowElement(static_cast<int32_t>(row->MagicType));
    m_textFashionName->SetText(row->Name);
    m_textAttrTag->SetText(row->Tag);
    m_textAttrTag->GetNode()->Parent()->SetActive(!row->Tag.empty());
    m_goStars->SetActive(!m_selected->IsDefaultFashion());
    m_stars->RefreshStar(m_selected->FashionStar(), m_selected->IsActive());
    ShowAttributes();
  }
  ShowSkill(m_selected);
  ShowButtons();
  ShowVideo();
  ShowBonds();
}
void SkinPage::ShowAttributes() {
  List<AttrRowData> rows = SkinAttributes(*m_selected, !m_selected->IsDefaultFashion());
  ShowAll(m_attrs, rows, m_tfStarAttrRoot, m_itemStarAttrTemp);
}

// The common clothes can be put on, but neither taken off nor improved.
void SkinPage::ShowButtons() {
  const bool isDefault = m_selected->IsDefaultFashion();
  const bool isActive = m_selected->IsActive(), isWorn = m_selected->IsWearing(), isMax = m_selected->IsMaxStar();
  m_goButtons->SetActive(!IsDefaultGun());
  m_btnActive->SetActive(!isActive);
  m_goActiveRed->SetActive(!isActive && m_selected->CanActive());
  m_btnWear->SetActive(isActive && !isWorn);
  m_btnUnWear->SetActive(isActive && isWorn && !isDefault);
  m_btnStarUp->SetActive(isActive && !isMax && !isDefault);
  m_goStarUpRed->SetActive(isActive && m_selected->IsCanUpStar());
  m_goMaxStar->SetActive(isActive && isMax);
  ShowCost();
}

// A star may cost one of two things; the second one is shown when the player has only that.
void SkinPage::ShowCost() {
  const FashionConfigData& rows = m_selected->FashionCfgData;
  uint32_t item = 0, need = 0;
  if (!m_selected->IsActive() && rows.FashionConfig) {
    item = rows.FashionConfig->ActiveItemID;
    need = rows.FashionConfig->ActiveItemCnt;
    const bool isEnough = PlayerFashionData::CheckFashionActiveGoodCondition(item, need);
    UICommonCfg::SetBtnGrayFormat(m_btnActive->GetNode(), !isEnough, CommonButtonColor::ORANGE);
  } else if (m_selected->IsActive() && !m_selected->IsMaxStar() && !m_selected->IsDefaultFashion()) {
    auto isThere = [](uint32_t id, uint32_t count) {
      return id != 0 && static_cast<uint32_t>(ActorHelper::GetItemCountByItemId(id)) >= count;
    };
    item = rows.UpStarConsumeItemId();
    need = rows.UpStarConsumeItemCnt();
    if (!isThere(item, need) && isThere(rows.UpStarOtherConsumeItemId(), rows.UpStarOtherConsumeItemCnt())) {
      item = rows.UpStarOtherConsumeItemId();
      need = rows.UpStarOtherConsumeItemCnt();
    }
  }
  m_cost->Show(item != 0);
  if (item == 0) return;
  constexpr int32_t kEnough = 21001095, kMissing = 21001094;
  Price price{.Item = item, .Needed = need};
  price.Words = G::R(price.IsEnough() ? kEnough : kMissing, price.Owned(), need);
  m_cost->Show(price);
}

// The video shows what the skin can do at its last star.
void SkinPage::ShowVideo() {
  const FashionConfigData& rows = m_selected->FashionCfgData;
  auto goods = rows.FashionConfig && rows.FashionConfig->ActiveItemID != 0
                   ? ItemTables().GetGoodsConfig(rows.FashionConfig->ActiveItemID)
                   : nullptr;
  if (!goods || rows.StarList.empty()) return m_video->InitVideoPath("", {});
  const ResDef::FashionUpStarConfig& last = *rows.StarList.back();
  const auto build = static_cast<int32_t>(last.ExcBuildID != 0 ? last.ExcBuildID : last.BuildID);
  m_video->InitVideoPath(goods->VideoPath, build != 0 ? List<int32_t>{build} : List<int32_t>());
}

void SkinPage::ShowBonds() {
  m_btnYuanFen->SetActive(FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_FASHION_YUANFEN));
  m_tfYuanFenRedPoint->SetActive(CurPlayer() && CurPlayer()->FashionData->CheckYuanFenRedPoint());
}

// --- its buttons

void SkinPage::OnClickRuleBtn() {
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(TheirKind().RuleTitle), G::R(TheirKind().Rule));
}
void SkinPage::OnClickAttrInfoBtn() {
  OpenWindow("GunAttrDetailUI", {TheirKind().Sums, static_cast<int32_t>(TheirKind().Type)});
}
void SkinPage::OnClickYuanFenBtn() { OpenWindow("FashionYuanFenUI"); }
void SkinPage::OnClickWearBtn() { FashionNetMgr::Instance().WearFashionReq(m_selected->FashionID()); }
void SkinPage::OnClickUnWearBtn() { FashionNetMgr::Instance().UnWearFashionReq(m_selected->FashionID()); }
void SkinPage::OnClickActiveBtn() { FashionNetMgr::Instance().ActiveFashionReq(m_selected->FashionID()); }
void SkinPage::OnClickStarUpBtn() {
  UISys::Mgr().ShowWindowAsync<FashionUpStarUI>(
      [this](Handle<FashionUpStarUI> window) { window->Init(m_selected->FashionID()); });
}

// --- skills

void FashionSkinPageSkillWidget::BindMemberProperty() {
  m_skill = CreateWidget<SkillItem>(m_itemSkill);
  m_element = CreateWidget<PlantAttrTypeItem>(m_itemPlantAttr);
  BindClickEvent<&FashionSkinPageSkillWidget::OnClick>(this);
}
void FashionSkinPageSkillWidget::RegisterEvent() {
  AddUIEvent<&FashionSkinPageSkillWidget::RefreshSkillState>(IFashionUI_Event::OnFashionNewSkillRedStateChange);
}
void FashionSkinPageSkillWidget::InitWidget(const Skin& skin) {
  m_skin = skin;
  auto build = SkillOf(skin->FashionCfgData.FashionUpStarConfig);
  Show(static_cast<bool>(build));
  if (!build) return;
  m_skill->Init(build, SkillItem::Tap::Of<&FashionSkinPageSkillWidget::View>(this), 0, false, skin->IsActive());
  m_element->ShowElement(static_cast<int32_t>(skin->FashionCfgData.FashionConfig->MagicType));
  RefreshSkillState();
}
void FashionSkinPageSkillWidget::RefreshSkillState() {
  constexpr int32_t kOnceActive = 21001091;
  constexpr auto kCloth = FashionType::ClothFashionType;
  if (!CurPlayer() || !m_skin) return;
  const PlayerFashionData& skins = *CurPlayer()->FashionData;
  m_goSkillUnwear->SetActive(
      !skins.CheckFashionIDIsEquipInPlan(m_skin->FashionID(), kCloth, skins.GetUsingPlanIDByFashionType(kCloth)));
  auto build = SkillOf(m_skin->FashionCfgData.FashionUpStarConfig);
  m_textSkillDesc->SetText(!m_skin->IsActive() ? G::R(kOnceActive) : build ? std::string(build->Name) : "");
}
void FashionSkinPageSkillWidget::View(int32_t, int32_t) { ShowSkinSkills(*m_skin, false, false); }

void FashionSkinPage::ShowSkill(const Skin& skin) {
  if (!m_skill) m_skill = CreateWidgetByType<FashionSkinPageSkillWidget>(m_tfSkillRoot);
  m_skill->InitWidget(skin);
}
void WeaponSkinPage::ShowSkill(const Skin& skin) {
  if (!m_skill) {
    constexpr float kScale = 0.88f;
    m_skill = CreateWidgetByType<WeaponSkinPageSkillWidget>(m_tfSkillRoot);
    m_skill->m_go->Scale = {kScale, kScale, 1};
  }
  m_skill->InitWidget(skin);
}
