#include "features/battle_pause/setting_window.h"

#include <array>
#include <cmath>

#include "client/audio/audio_sys.h"
#include "client/battle/numbers/damage_tips_mgr.h"
#include "game/save/save_records.h"

namespace {

constexpr float kPercent = 100;

SystemSaveData& Stored() { return ClientSaveData::Instance().GetSaveData<SystemSaveData>(); }
int32_t Setting(SystemSaveData::sType type) { return ClientSaveDataHelper::GetSettingVal(Stored(), type); }
void Store(SystemSaveData::sType type, int32_t value) {
  ClientSaveDataHelper::SetSettingValAndSave(Stored(), type, value);
}
// Rounded down, but what was stored stays the same.
int32_t Percent(float part) {
  constexpr float kBlur = 0.01f;
  return static_cast<int32_t>(std::floor(part * kPercent + kBlur));
}

void ApplyNow(SettingTooleType type) {
  if (type != SettingTooleType::CLOSE_BATTLE_DAMAGETIPS) return;
  DamageTipsMgr::Instance().SetHidden(Setting(SystemSaveData::closeBattleDamageTips) > 0);
}

}  // namespace

void BattleSettingUI::OnCreate() {
  constexpr std::array kRows{SettingTooleType::CLOSE_BATTLE_DAMAGETIPS,
                             SettingTooleType::CLOSE_BATTLE_PLANT_CP_LV_TAG, SettingTooleType::SKIP_SKILL_BOX_UI,
                             SettingTooleType::GOLD_NOT_ENOUGH_CHG_TIME};
  m_sliderMusic->SetValue(static_cast<float>(Setting(SystemSaveData::musicVal)) / kPercent);
  m_sliderSound->SetValue(static_cast<float>(Setting(SystemSaveData::soundVal)) / kPercent);
  m_sliderMusic->OnChange.Add(Delegate<void(float)>::Fn(this, &AudioSys::SetRuntimeMusicVolume));
  m_sliderSound->OnChange.Add(Delegate<void(float)>::Fn(this, &AudioSys::SetRuntimeSoundEffectVolume));
  m_toggleMusic->SetIsOnSilently(Setting(SystemSaveData::musicOn) > 0);
  m_toggleSound->SetIsOnSilently(Setting(SystemSaveData::soundOn) > 0);
  AdjustIconNum(m_toolsItemList, static_cast<int32_t>(kRows.size()), m_tfItemNode, m_itemToole);
  for (size_t i = 0; i < kRows.size(); ++i) {
    m_toolsItemList[i]->SetType(kRows[i]);
    m_toolsItemList[i]->OnStored.Add(Delegate<void(SettingTooleType)>::Fn(this, &ApplyNow));
  }
}

void BattleSettingUI::OnDestroy() {
  Store(SystemSaveData::musicVal, Percent(m_sliderMusic->Value()));
  Store(SystemSaveData::soundVal, Percent(m_sliderSound->Value()));
}

void BattleSettingUI::OnToggleMusicChange(bool isOn) { Store(SystemSaveData::musicOn, isOn); }
void BattleSettingUI::OnToggleSoundChange(bool isOn) { Store(SystemSaveData::soundOn, isOn); }
