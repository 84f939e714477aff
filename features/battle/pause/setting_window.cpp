#include "features/battle/pause/setting_window.h"

#include <array>

#include "client/battle/numbers/damage_tips_mgr.h"
#include "client/volume/sound_settings.h"
#include "game/save/save_records.h"

static void ApplyNow(SettingTooleType type) {
  if (type != SettingTooleType::CLOSE_BATTLE_DAMAGETIPS) return;
  DamageTipsMgr::Instance().SetHidden(SavedSetting(SystemSaveData::closeBattleDamageTips) > 0);
}

void BattleSettingUI::OnCreate() {
  constexpr std::array kRows{SettingTooleType::CLOSE_BATTLE_DAMAGETIPS,
                             SettingTooleType::CLOSE_BATTLE_PLANT_CP_LV_TAG, SettingTooleType::SKIP_SKILL_BOX_UI,
                             SettingTooleType::GOLD_NOT_ENOUGH_CHG_TIME};
  CreateWidget<SoundSettings>(m_itemSound);
  ShowAll(m_toolsItemList, kRows, m_tfItemNode, m_itemToole, [&](auto& item, auto& row) {
    item.SetType(row);
    item.OnStored.Add(Delegate<void(SettingTooleType)>::Fn(this, &ApplyNow));
  });
}
