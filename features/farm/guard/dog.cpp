/*
 * Shows a dog in two windows: the player's own, with pages for its levels and its food, and the
 * one that guards another farm. In the first, a higher level or a feeding starts a joyful clip,
 * m_joyTimer marks the two seconds it lasts, and CalmDown then picks the mood from the stamina of
 * that moment. The second is filled by ShowInfo from the role's public data, and its stamina is
 * kept for a later tap.
 */
#include <utility>

#include "features/farm/guard/dog_pages.h"
#include "game/event/IHomeUI.h"
#include "game/farm/home_data_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/tips.h"
#include "proto/farm_state.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_spine_widget.h"

namespace {
constexpr int32_t kLevels = 0, kFood = 1;  // pages
std::string_view MoodOf(int32_t stamina) {
  // Stamina that equals the threshold still counts as normal, here as in the hunger note of
  // OnCreate.
  return stamina < HomeDataMgr::DogStateNormalTiLiValue ? "xuanyun_ui" : "idle_ui";
}
}  // namespace

// --- the player's own dog

void HomeDogFosterUI::RegisterEvent() {
  AddUIEvent<&HomeDogFosterUI::OnData>(IHomeUI_Event::OnHomeDogDataChg);
  AddUIEvent<&HomeDogFosterUI::OnFed>(IHomeUI_Event::OnFeedDog);
}
void HomeDogFosterUI::OnCreate() {
  constexpr int32_t kIsHungry = 21009029;
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabContent, m_tfPageNode, this);
  m_pages->BindChildPage<HomeDogUpLvPage>(kLevels, 21009017);
  m_pages->BindChildPage<HomeDogFeedPage>(kFood, 21009018);
  m_pages->CreatTab<SwitchTabItem>(kLevels, m_itemTab);
  const auto dog = HomeTables().GetDogCfg(HomeData().m_guardData.PetID);
  if (!dog) return;
  m_dog = CreateWidgetByResPath<UISpineWidget>(dog->ModelPath, m_tfModel);
  // Called by hand to set the first mood. The level is only remembered this time, as there is none
  // before it to compare with.
  OnData();
  if (HomeData().m_guardData.PetTiLi < HomeDataMgr::DogStateNormalTiLiValue) ShowNote(kIsHungry, dog->Name);
}

void HomeDogFosterUI::OnData() {
  // This returns before m_level is touched, so a level gained during the joy isn't lost: with 3
  // stored and 4 reached, the next data change after the timer still sees a rise.
  if (m_joyTimer) return;
  const int32_t level = HomeData().m_guardData.AlertLevel, before = std::exchange(m_level, level);
  before != -1 && before < level ? Rejoice("happy1") : CalmDown();
}
void HomeDogFosterUI::OnFed() {
  // A clip that is already running isn't cut short by a feeding.
  if (!m_joyTimer) Rejoice("happy2");
}
void HomeDogFosterUI::Rejoice(std::string_view clip) {
  constexpr float kSeconds = 2;
  if (m_dog) m_dog->SetSpineAnimation(clip, true);
  m_joyTimer = After<&HomeDogFosterUI::CalmDown>("RefreshDogState", kSeconds);
}
void HomeDogFosterUI::CalmDown() {
  // An empty handle is what lets OnData and OnFed act again.
  m_joyTimer = nullptr;
  if (m_dog) m_dog->SetSpineAnimation(MoodOf(HomeData().m_guardData.PetTiLi), true);
}

// --- the dog of another farm

void HomeDogInfoUI::OnCreate() { m_buffs = CreateWidgetByType<HomeStealUsingItemListWidget>(m_tfBuffItem); }
void HomeDogInfoUI::ShowInfo(uint64_t roleID) {
  constexpr int32_t kWatchfulness = 21009021, kFinds = 21009019, kWins = 21009020;
  const auto guard = HomeData().GetRoleGuardPubDataById(roleID);
  const auto dog = guard ? HomeTables().GetDogCfg(guard->PetID) : nullptr;
  // Absent public data and an unknown PetID both end here, before anything in the window is
  // changed.
  if (!dog) return;
  m_stamina = guard->PetTiLi;
  if (m_dog) m_dog->Destroy();
  m_dog = CreateWidgetByResPath<UISpineWidget>(dog->ModelPath, m_tfModel);
  if (m_dog) m_dog->SetSpineAnimation(MoodOf(m_stamina), true);
  UISpriteHelper::SetSprite(m_imgIcon, dog->Icon);
  m_textState->SetText(HomeDataMgr::GetDogStateStr(m_stamina));
  m_textTopLv->SetText(G::R(kWatchfulness, guard->AlertLevel));
  ShowStamina(m_sliderSatiety, m_imgSliderFill, m_textSlider, m_stamina, dog->BaseTiLi);
  const auto danger = HomeData().GetDogDanger(roleID);
  m_textFindRate->SetText(G::R(kFinds, danger.Find));
  m_textLimitRate->SetText(G::R(kWins, danger.Win));
  // The strip is made in OnCreate, so ShowInfo has to come after it.
  m_buffs->InitWidget({.Role = roleID, .Type = FarmBuffType::STEALL_ITEM_BUFF_TYPE_DEFINE, .IsTop = true});
}
void HomeDogInfoUI::OnClickCurStateBtn() { ShowNote(HomeDataMgr::GetDogStateStrDesc(m_stamina)); }
void HomeDogInfoUI::OnClickHelpBtn() { ShowDogRules(); }
