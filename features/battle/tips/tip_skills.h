// What a plant, a pet or the hero's gun can do: their skills as icons, with the words to the one that was tapped.
#pragma once

#include "features/battle/tips/battle_tips_ui.h"
#include "ui/plant_card/tu_jian_plant_item.h"
#include "ui/plant_item/skill_item.h"

class GameActor;
namespace BattleCore {
class ActorEntity;
class BattleItemData;
class PlayerEntity;
}  // namespace BattleCore

struct BattleTipPlantWidget : Bound<BattleTipPlantWidget, BattleTipPlantWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RefreshData(const BattleCore::BattleItemData& item);
  // Of a plant of the field, with its range.
  void RefreshData(GameActor& plant);
  void RefreshData(const BattleCore::ActorEntity& pet);

 private:
  using Build = Ptr<const ResDef::BuildConfig>;
  void ShowPlant(int32_t plantId);
  void ShowSkills(int32_t plantId);
  void ShowRecipes(int32_t plantId);
  void FinishSkills();
  void OnSkillClick(Handle<SkillItem> skill);
  void OnClickHybrid(Handle<PlantItemStyle1>);

  bool m_isHybrid = false;
  std::vector<Handle<SkillItem>> m_unlockFeatItems;
  std::vector<Handle<PlantHybridAddItem>> m_itemHybridContentList;
  Handle<PlantItemStyle1> m_btnHybridItem;
  Handle<SkillItem> m_gamePlaySkillItem;
};

// One skill: the gun's own, or that of another gun that helps it.
struct BattlePlantTipGunSkillItem
    : Bound<BattlePlantTipGunSkillItem, BattlePlantTipGunSkillItemView, UIWindowWidget> {
  void BindMemberProperty() override { m_skillItem = CreateWidget<SkillItem>(m_itemSkillItem); }
  void Init(Ptr<const ResDef::BuildConfig> build, bool isExc);
  void OnClickClickBtn();

 private:
  void OnSkill(Handle<SkillItem>) { OnClickClickBtn(); }
  Ptr<const ResDef::BuildConfig> m_buildConfig;
  Handle<SkillItem> m_skillItem;
};

struct BattleTipGunSkillWidget : Bound<BattleTipGunSkillWidget, BattleTipGunSkillWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void RefreshData(const BattleCore::PlayerEntity& hero);

 private:
  void SetSkillTxt(Ptr<const ResDef::BuildConfig> build);
  void OnGearSkill(Handle<SkillItem> skill) { SetSkillTxt(skill->Shown().Build); }

  std::vector<Handle<BattlePlantTipGunSkillItem>> m_skillItems;
  Handle<SkillItem> m_gamePlaySkillItem;
};
