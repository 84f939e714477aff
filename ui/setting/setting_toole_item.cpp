/*
 * Ties a row's type to its text and its place in the saved settings. SetType fills the row from
 * what is saved; a toggle goes either to AskServer or into the save, and OnStored follows only the
 * latter.
 */
#include "ui/setting/setting_toole_item.h"

#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/save/save_records.h"
#include "game/text/text_config_mgr.h"

namespace {

struct Setting {
  int32_t text;
  SystemSaveData::sType stored;
};
Setting SettingOf(SettingTooleType type) {
  switch (type) {
    case SettingTooleType::TEAM_INVITE: return {20170013, SystemSaveData::teamInvite};
    case SettingTooleType::CLOSE_BATTLE_DAMAGETIPS: return {21001220, SystemSaveData::closeBattleDamageTips};
    case SettingTooleType::CLOSE_BATTLE_PLANT_CP_LV_TAG:
      return {21001221, SystemSaveData::battlePlantComposeLvOff};
    case SettingTooleType::SKIP_SKILL_BOX_UI: return {21001222, SystemSaveData::isSkipSkillBoxUI};
    case SettingTooleType::GOLD_NOT_ENOUGH_CHG_TIME: break;
  }
  // Reached by GOLD_NOT_ENOUGH_CHG_TIME and by a number without an enumerator, such as 1.
  return {21001223, SystemSaveData::goldNotEnoughChgTime};
}

}  // namespace

void SettingTooleItem::SetType(SettingTooleType type) {
  m_type = type;
  const Setting setting = SettingOf(type);
  m_textValue->SetText(TextConfigMgr::GetText(setting.text));
  // Silent, so that showing a saved value isn't taken for a tap and stored again.
  m_toggleBtn->SetIsOnSilently(SavedSetting(setting.stored) > 0);
}

void SettingTooleItem::OnToggleBtnChange(bool isOn) {
  if (AskServer) return AskServer(isOn);
  SaveSetting(SettingOf(m_type).stored, isOn);
  // Saved before this event, so a listener that reads the setting finds the new value.
  if (m_type == SettingTooleType::CLOSE_BATTLE_PLANT_CP_LV_TAG)
    GameEvent::Get<IBattleUI>().OnRefreshPlantMergeLv();
  OnStored(m_type);
}
