#include "client/audio/audio_sys.h"
#include "config/rows/activity.h"
#include "config/rows/fashion.h"
#include "config/rows/function.h"
#include "config/rows/handbook.h"
#include "config/rows/plant.h"
#include "features/plants/growth/growth_pages.h"
#include "features/plants/growth/plant_windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IFashionUI.h"
#include "game/event/IPlantExcWeapon.h"
#include "game/event/IPlantUI.h"
#include "game/func_open/func_open_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "game/text/tips.h"
#include "ui/currency/currency_display_block.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/window_classes.h"

using ResDef::FuncType;

// --- the upper half

void PlantInfoBgWidget::BindMemberProperty() {
  m_video = CreateWidget<VideoBtnItem>(m_itemVideo);
  m_weapon = CreateWidget<PlantPageExcTipItem>(m_itemWeapon);
}
void PlantInfoBgWidget::RegisterEvent() {
  AddUIEvent<&PlantInfoBgWidget::PlayPlantUpEff>(IPlantUI_Event::PlantUpLvSucceed);
}

void PlantInfoBgWidget::RefreshInfo(const Ref<PlantData>& plant, bool hasBefore, bool hasAfter) {
  m_plant = plant;
  ShowArrows(hasBefore, hasAfter);
  m_btnAdvance->SetActive(plant->IsNormal());
  m_video->InitPlantData(plant);
  m_weapon->Update(plant->PlantID);
  if (!m_gift) m_gift = MakeMainButton(FuncType::FUNC_TYPE_TARGET_GIFT, *this, m_itemGift, m_tfGift);
  ShowStarRow(static_cast<uint32_t>(plant->PlantStar), StarRow::Lit);
  m_goStars->SetActive(plant->ViewStarCount > 0);
  if (!plant->PlantCfg) return;
  ShowRow(*plant->PlantCfg);
  int32_t model = plant->GetModelID();
  if (model != 0) ShowFigure(*this, m_actorModel, m_tfModel, {.Model = static_cast<uint32_t>(model)});
  if (m_actorModel) m_actorModel->SetShowPage(kPlantDetailPage);
  ShowRelation();
  ShowGlow(static_cast<int32_t>(plant->PlantQuality), plant->IsHybrid());
}

void PlantInfoBgWidget::ShowRow(const ResDef::PlantConfig& row) {
  auto quality = static_cast<int32_t>(row.Quality);
  ShowName(row.Name, quality,
           IsNormal(row) ? UICommonCfg::GetPlantQualityImgNameJ(quality)
                         : UICommonCfg::GetHybridPlantQualityImgNameK(quality));
  m_imgShape->SetActive(!row.BoxShape.empty());
  UISpriteHelper::SetSprite(m_imgShape, row.BoxShape);
  m_goSp->SetActive(row.SPType == 1);
  m_textTag->SetText(PlantUIHelper::GetTitleTags(row.TitleTag));
  if (!m_attrType) m_attrType = CreateWidgetByType<PlantAttrTypeItem>(m_tfAttrType);
  m_attrType->ShowElement(static_cast<int32_t>(row.MagicType));
}

// Shows a hybrid's parents, or the hybrids that a normal plant can become.
void PlantInfoBgWidget::ShowRelation() {
  struct Kin {
    int32_t Plant, MergeLv;
  };
  std::vector<Kin> kin;
  if (m_plant->IsHybrid()) {
    auto row = TuJianTables().GetHybridPlantTuJianCfg(m_plant->PlantID);
    if (row) kin = {{row->RelationPlantID_1, row->MergeLv_1}, {row->RelationPlantID_2, row->MergeLv_2}};
  } else {
    auto rows = TuJianTables().GetHybridPlantTuJianBySubID(m_plant->PlantID);
    if (!rows.empty()) kin = {{rows[0]->ID, rows[0]->HybridLv}};
  }
  m_goRelation->SetActive(!kin.empty());
  m_textRelation->SetText(G::R(m_plant->IsHybrid() ? 21001190 : 21001191));
  ShowAll(m_relation, kin, m_tfRelation, m_itemRelation, [&](auto& item, auto& each) {
    item.InitItem(each.Plant, each.MergeLv, true);
    item.SetNameShow(false);
  });
}

void PlantInfoBgWidget::PlayPlantUpEff(bool isUpStar) {
  if (!m_plant) return;
  uint32_t front = m_plant->IsHybrid() ? EffectHybridPlantUpLv
                   : isUpStar          ? EffectNormalPlantUpStar
                                       : EffectNormalPlantUpLv;
  Play(front, m_tfEffNode2);
  Play(front + 1, m_tfEffNode1);  // the number of the effect behind the plant follows that of the one before it
}

void PlantInfoBgWidget::OnClickAdvanceBtn() {
  if (!m_plant) return;
  UISys::Mgr().ShowWindowAsync<PlantAdvancedUI>(
      [this](Handle<PlantAdvancedUI> window) { window->Init(m_plant->PlantID, 0); });
}

// --- the window

void PlantFosterMainUI::RegisterEvent() {
  GrowthWindow::RegisterEvent();
  RefreshOn<&GrowthWindow::Refresh>(IPlantUI_Event::RefreshPlayerPlantData,
                                    IPlantExcWeapon_Event::UpdatePlantExcPage);
}
void PlantFosterMainUI::OnCreate() {
  using enum ResDef::CurrencyType;
  GrowthWindow::OnCreate();
  m_purse->SetShowType(CURRENCY_STMA, CURRENCY_GOLD, CURRENCY_DIAMOND);
  BindPages();
}
void PlantFosterMainUI::BindPages() {
  if (!FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_PLANT)) return;
  AddPages<PlantUpLvPage, PlantUpStarPage>("plant_yq_shengji", "plant_yq_shengxing");
}
ResDef::FashionType PlantFosterMainUI::SkinType() const { return ResDef::FashionType::PlantFashionType; }
ResDef::FashionType PlantHybridDetailUI::SkinType() const { return ResDef::FashionType::BridPlantFashionType; }

void PlantHybridDetailUI::BindPages() {
  m_pages->BindChildPage<PlantHybridDetailMainPage>(PLANT_UP_LV, texts::kLevelUp);
}

void PlantFosterMainUI::OnDestroy() { AudioSys::GameMgr().StopPlantWordAudio(); }

void PlantFosterMainUI::OnAsked(const std::vector<int32_t>& numbers) {
  if (!numbers.empty() && CurPlayer()) InitUI(CurPlayer()->PlantDataMgr->GetPlantData(numbers[0]));
}
void PlantFosterMainUI::InitUI(const Ref<PlantData>& plant) {
  if (!plant || !CurPlayer()) return;
  m_plants.Begin(CurPlayer()->PlantDataMgr->GetPlanDatasByMagicType(plant->PlantType, 0, false),
                 [&](const Ref<PlantData>& each) { return each->PlantID == plant->PlantID; });
  SetPlant(plant);
}
void PlantFosterMainUI::SetPlant(const Ref<PlantData>& plant) {
  m_plant = plant;
  Refresh();
  AudioSys::GameMgr().PlayPlantWordAudio(plant->PlantID);
}
void PlantFosterMainUI::Browse(bool back) {
  if (m_plants.Step(back)) SetPlant(m_plants.Current());
}

void PlantFosterMainUI::InitFashionPlantUI(Ptr<const ResDef::FashionConfig> skin, const Ref<PlantData>& plant) {
  constexpr int32_t kNotOwned = 21210081;
  InitUI(plant);
  if (!m_plant || !skin) return;
  for (const Ref<FashionInfo>& info : CurPlayer()->FashionData->GetPlantFashionInfos(plant->PlantID, SkinType())) {
    if (info->FashionID() != skin->FashionID) continue;
    return GameEvent::Get<IFashionUI>().OnSelectFashionItemChange(
        static_cast<ResDef::FashionType>(skin->FashionType), info);
  }
  ShowTip(kNotOwned);
}

void PlantFosterMainUI::Refresh() {
  if (!m_plant) return;
  ShowPage();
  if (!m_info) m_info = MakeTop<PlantInfoBgWidget>();
  m_info->RefreshInfo(m_plant, m_plants.HasBefore(), m_plants.HasAfter());
  m_tfFight->SetActive(m_plant->IsActive);
  m_fight->UpdateFight(m_plant->FightVal, true);
  ShowTabRedPoints();

  m_goJump->SetActive(!m_plant->IsActive && m_plant->IsNormal());
  if (!m_plant->PlantCfg) return;
  UISpriteHelper::SetSprite(m_imgSky, Format("plant_sky_{0}", m_plant->PlantCfg->MagicType));
  const std::string& way = m_plant->PlantCfg->GetTextDesc;
  m_textGetDesc->SetText(way.empty() ? G::R(20750001) : way);
}

void PlantFosterMainUI::ShowPage() {
  m_pages->SetShareParam(0, m_plant);
  if (m_pages->GetCurShowType() != SwitchPageMgr::kNone) return m_pages->RefreshCurrentChildPage();
  if (m_pages->ContainsChildPage(PLANT_UP_LV)) m_pages->SwichPage(PLANT_UP_LV);
}
void PlantFosterMainUI::ShowTabRedPoints() {
  m_pages->SetTabRedNode(PLANT_UP_LV, m_plant->IsCanUpLv());
  m_pages->SetTabRedNode(PLANT_UP_STAR, m_plant->IsCanUpStar());
}

// Some plants are drawn only while their box is open, so the way leads there then.
void PlantFosterMainUI::OnClickJumpBtn() {
  constexpr int32_t kClosed = 20750015;
  if (!m_plant || !m_plant->PlantCfg) return;
  bool isOpen = m_plant->PlantCfg->IsUp != 1 ||
                (FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_DRAW_UP_BOX) &&
                 ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_UP_POOL_BUY_BOX));
  if (!isOpen) return ShowTip(kClosed);
  uint32_t way = m_plant->PlantCfg->GetJumpID;
  for (const char* window : {"PlantFosterMainUI", "PlantHybridDetailUI"}) UISys::Mgr().CloseWindow(window);
  UIJumpMgr::Instance().JumpUI(way);
}

// --- who asks for these windows

namespace {
struct PlantUIController : IUiController {
  using Self = PlantUIController;
  using Skin = Ptr<const ResDef::FashionConfig>;
  void RegUIMessage() override {
    using Plant = IPlantUI_Event;
    GameEvent::AddListener<&Self::ShowNormal>(Plant::OnShowNormalDetailUI, this);
    GameEvent::AddListener<&Self::ShowHybrid>(Plant::OnShowHybridDetailUI, this);
    GameEvent::AddListener<&Self::ShowNormalSkin>(Plant::OnShowFashionNormalDetailUI, this);
    GameEvent::AddListener<&Self::ShowHybridSkin>(Plant::OnShowFashionHybridDetailUI, this);
    GameEvent::AddListener<&Self::ShowTipOf>(Plant::ShowPlantChipTipsUI, this);
    GameEvent::AddListener<&Self::OnNewPlant>(Plant::UnlockNewPlant, this);
    GameEvent::AddListener<&Self::OnNewSkill>(Plant::UnlockNewPlantSkill, this);
    GameEvent::AddListener<&Self::OnNewSkin>(IFashionUI_Event::UnLockHybridPlantFashion, this);
  }

  template <class T>
  static void Show(const Ref<PlantData>& plant) {
    UISys::Mgr().ShowFullWindowAsync<T>([&](Handle<T> window) { window->InitUI(plant); });
  }
  template <class T>
  static void Show(Skin skin, const Ref<PlantData>& plant) {
    UISys::Mgr().ShowFullWindowAsync<T>([&](Handle<T> window) { window->InitFashionPlantUI(skin, plant); });
  }
  void ShowNormal(Ref<PlantData> plant) { Show<PlantFosterMainUI>(plant); }
  void ShowHybrid(Ref<PlantData> plant) { Show<PlantHybridDetailUI>(plant); }
  void ShowNormalSkin(Skin skin, Ref<PlantData> plant) { Show<PlantFosterMainUI>(skin, plant); }
  void ShowHybridSkin(Skin skin, Ref<PlantData> plant) { Show<PlantHybridDetailUI>(skin, plant); }
  void ShowTipOf(int32_t plant, int32_t mergeLv) { ShowPlantTip(plant, mergeLv); }

  void OnNewPlant(int32_t plant) {
    HybridPlantUnlockUI::Celebrate([plant](HybridPlantUnlockUI& window) { window.InitUI(plant); });
  }
  void OnNewSkin(Ref<FashionInfo> skin) {
    HybridPlantUnlockUI::Celebrate([skin](HybridPlantUnlockUI& window) { window.InitFashionUI(skin); });
  }
  // New skills are celebrated only for a player who is looking at his plants.
  void OnNewSkill(int32_t, int32_t build, int32_t passiveBuild) {
    bool isLooking = UISys::Mgr().GetWindow<PlantFosterMainUI>() || UISys::Mgr().GetWindow<PlantHybridDetailUI>();
    bool isPassive = passiveBuild > 0;
    auto id = static_cast<uint32_t>(isPassive ? passiveBuild : build);
    if (!isLooking) return;
    PlantSkillUnLockUI::Celebrate([id, isPassive](PlantSkillUnLockUI& window) { window.SetValue(id, isPassive); });
  }
};
}  // namespace

void AddPlantWindows() {
  AddController<PlantUIController>();
  RegisterWindows<PlantFosterMainUI, PlantHybridDetailUI, PlantAttrInfoUI, PlantAdvancedUI, PlantSkillUnLockUI,
                  HybridPlantUnlockUI>();
}
