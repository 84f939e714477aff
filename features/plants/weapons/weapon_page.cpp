// The page that lists all weapons, and the events that open their windows.
#include "config/rows/plant.h"
#include "config/rows/plant_weapon.h"
#include "features/plants/weapons/attribute_sums.h"
#include "features/plants/weapons/weapon_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IPlantExcWeapon.h"
#include "game/event/IPlantUI.h"
#include "game/player/current_player.h"
#include "game/player/plant_weapons/plant_exc_weapon_net_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/plant_card/card_picture.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/window_classes.h"

namespace {
// Wakes the weapon when that is possible, else shows how it grows.
void Use(const PlantExcWeaponEntry& weapon) {
  if (weapon.CanActPlantExcWeapon()) {
    return PlantExcWeaponNetMgr::Instance().HandlePlantExclusiveActiveReq(weapon.PlantId);
  }
  UISys::Mgr().ShowFullWindowAsync<PlantExcWeaponFosterUI>(
      [&](Handle<PlantExcWeaponFosterUI> window) { window->InitUI(static_cast<int32_t>(weapon.PlantId)); });
}
}  // namespace

PlantExcWeaponDataMgr& PlantWeapons() { return *CurPlayer()->PlantExcWeaponDataMgr; }

// --- cards

void ExcWeaponMainItem::RefreshItem(const PlantWeapon& weapon) {
  m_weapon = weapon;
  const ResDef::PlantExclusiveConfig& row = *weapon->ExclusiveCfg;
  auto plant = PlantTables().GetPlantConfig(row.PlantID);
  m_textName->SetText(row.Name);
  UISpriteHelper::SetSprite(m_imgQlty, UICommonCfg::GetPlantQualityImgName(row.Quality, true));
  CardPicture{.Picture = row.Icons,
              .Model = row.ShowCardAnim == 1 ? row.CardModelPath : "",
              .Scale = row.CardModeScale,
              .At = {row.CardModeMoveX, row.CardModeMoveY}}
      .Show(*this, m_imgIcon, m_tfModelNode, m_model);
  if (plant) UISpriteHelper::SetSprite(m_imgPlant, plant->HeadIcon);
  UISpriteHelper::SetSprite(m_btnPlant->GetNode()->Get<Image>(),
                            UICommonCfg::GetSkillQualityBgImgName(row.Quality));
  UISpriteHelper::SetSprite(m_imgPlantFrame, UICommonCfg::GetSkillQualityFrameImgName(row.Quality));

  bool canActive = weapon->CanActPlantExcWeapon();
  m_goLock->SetActive(!weapon->IsActive() && !canActive);
  m_goCanActive->SetActive(canActive);
  m_goLevel->SetActive(weapon->IsActive());
  m_textLv->SetText(Format("{0}", weapon->ExclusiveLev));
  ShowStars(*this, m_stars, m_tfStarNode, static_cast<uint32_t>(weapon->ExclusiveStar), StarRow::Five);
  m_tfStarNode->SetActive(weapon->IsActive());
  m_tfRedPoint->SetActive(weapon->HasRedPoint());
  BindClickEvent<&ExcWeaponMainItem::OnClick>(this);
}
void ExcWeaponMainItem::OnClick(Handle<ExcWeaponMainItem>) { Use(*m_weapon); }
void ExcWeaponMainItem::OnClickPlantBtn() {
  Ref<PlantData> plant = CurPlayer()->PlantDataMgr->GetPlantData(static_cast<int32_t>(m_weapon->PlantId));
  if (plant) GameEvent::Get<IPlantUI>().OnShowNormalDetailUI(plant);
}

// --- the page

void ExcWeaponPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<ExcWeaponMainItemGroup>>(m_scrollWeapons->GetNode());
}
void ExcWeaponPage::RegisterEvent() {
  RefreshOn<&ExcWeaponPage::Refresh>(IPlantExcWeapon_Event::UpdatePlantExcPage,
                                     IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  RefreshOnMoney<&ExcWeaponPage::Refresh>();
}
void ExcWeaponPage::Refresh() {
  if (!CurPlayer()) return;
  List<PlantWeapon> weapons = PlantWeapons().GetExcWeaponDataList();
  auto active =
      std::count_if(weapons.begin(), weapons.end(), [](const PlantWeapon& each) { return each->IsActive(); });
  m_textCount->SetText(G::R(21210024, static_cast<int32_t>(active), weapons.Count()));
  m_tfCollectRed->SetActive(PlantWeapons().HaveRedPoint());
  ShowGrid(*m_list, std::move(weapons), 4, &ExcWeaponMainItem::RefreshItem);
}
void ExcWeaponPage::OnClickAttrBtn() {
  UISys::Mgr().ShowWindowAsync<GunAttrDetailUI>([](Handle<GunAttrDetailUI> window) { window->InitExcWeapon(); });
}
void ExcWeaponPage::OnClickCollectBtn() { UISys::Mgr().ShowWindowAsync<PlantExcCollectMainUI>(); }

// --- the small weapon beside its plant

void PlantPageExcTipItem::Update(int32_t plantId) {
  m_weapon = CurPlayer() ? PlantWeapons().GetPlantExcWeaponEntry(plantId) : nullptr;
  Show(m_weapon && m_weapon->ExclusiveCfg);
  if (!m_weapon || !m_weapon->ExclusiveCfg) return;
  const ResDef::PlantExclusiveConfig& row = *m_weapon->ExclusiveCfg;
  bool canActive = m_weapon->CanActPlantExcWeapon();
  UISpriteHelper::SetSprite(m_imgQlty, UICommonCfg::GetPzS2QualityBgName(row.Quality));
  UISpriteHelper::SetSprite(m_imgIcon, row.Icons);
  m_goMask->SetActive(!m_weapon->IsActive());
  m_goLock->SetActive(!m_weapon->IsActive() && !canActive);
  m_textLv->SetText(m_weapon->IsActive() ? Format("{0}", m_weapon->ExclusiveLev) : "");
  ShowStars(*this, m_stars, m_tfStarNode, static_cast<uint32_t>(m_weapon->ExclusiveStar));
  m_textCanActive->SetText(canActive ? G::R(21210139) : "");
  m_tfRed->SetActive(canActive);
  BindClickEvent<&PlantPageExcTipItem::OnClick>(this);
}
void PlantPageExcTipItem::OnClick(Handle<PlantPageExcTipItem>) { Use(*m_weapon); }

// --- what the game knows of them

namespace {
struct WeaponUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&WeaponUIController::OnNews>(IPlantExcWeapon_Event::UnlockNewPlant, this);
  }
  // The event comes before the weapon's data change: the window compares the news with how the weapon is now.
  void OnNews(uint32_t plant) {
    PlantWeapon weapon = PlantWeapons().GetPlantExcWeaponEntry(static_cast<int32_t>(plant));
    if (!weapon || !weapon->ExclusiveCfg) return;
    PlantExcWeaponUnlockUI::Celebrate(
        [before = *weapon](PlantExcWeaponUnlockUI& window) { window.RefreshInfo(before); });
  }
};
}  // namespace

void InGame_plant_weapons() {
  AddController<WeaponUIController>();
  RegisterWindows<PlantExcWeaponFosterUI, PlantExcWeaponUnlockUI, PlantExcActiveSucceedUI,
                  PlantExcWeaponUpStarSuccessUI, PlantExcCollectMainUI, GunAttrDetailUI, PlantExcItemTipsUI>();
}
