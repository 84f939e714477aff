// Some skills belong together: with enough of them the battle gives more, in gears. A badge counts them; a tap on
// it shows what each gear gives and which skills are still missing.
#pragma once

#include "features/battle/hud/gear_line.h"
#include "features/battle/skill_offer/skill_offer_ui.h"
#include "ui/plant_item/skill_item.h"
#include "ui/window/ui_window_widget.h"

namespace BattleCore {
struct GPSkillTempData;
}
namespace ResDef {
struct BuildFetterCfg;
struct BuildFetterGearCfg;
}  // namespace ResDef

struct BattleBuildFetterGearDescItem
    : Bound<BattleBuildFetterGearDescItem, BattleBuildFetterGearDescItemView, UIWindowWidget> {
  void Init(const ResDef::BuildFetterGearCfg& row, bool isActive);
};

struct BattleBuildFetterBuildItem
    : Bound<BattleBuildFetterBuildItem, BattleBuildFetterBuildItemView, UIWindowWidget> {
  void BindMemberProperty() override { m_skillItem = CreateWidget<SkillItem>(m_itemSkill); }
  void Init(uint32_t buildId, bool isMissing);

 private:
  Handle<SkillItem> m_skillItem;
};

// Nothing is seen until the player has such a set.
struct BattleBuildFetterWidget : Bound<BattleBuildFetterWidget, BattleBuildFetterWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override { RefreshUI(); }
  void RefreshUI();
  void OnClickShowDetailBtn();
  void OnClickCloseDetailBtn() { m_goDetail->SetActive(false); }

 private:
  void RefreshGears(const ResDef::BuildFetterCfg& set, uint32_t reached);
  void RefreshBuilds(const ResDef::BuildFetterCfg& set, const BattleCore::GPSkillTempData& state);
  void RefreshExtraTips();

  std::vector<Handle<BattleBuildFetterGearDescItem>> m_gearShowItemList;
  std::vector<Handle<BattleBuildFetterBuildItem>> m_skillItemList;
  Ptr<const ResDef::BuildFetterCfg> m_buildFetterCfg;
  uint32_t m_lastTriggerBuildGear = 0;  // announced last
  GearFlash m_flash;
};
