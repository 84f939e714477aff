// The icon of a skill: its name, or what unlocks it. A tap tells more.
#pragma once

#include "config/rows/build.h"
#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "config/rows/plant_weapon.h"
#include "game/player/plants/plant_data_mgr.h"
#include "ui/item/icon_widget.h"
#include "ui/plant_item/plant_item_ui.h"
#include "ui/window/ui_event_item.h"

struct SkillItem;

// What the window with a skill's details gets to know: FashionSkillDetailUI, of the plants' feature.
struct SkillDetailAsk {
  Ptr<const ResDef::BuildConfig> Build;
  float DescValue = 0;
  bool IsUnlock = false;
  bool IsPassive = false;
  int32_t PlantId = 0;
  std::string Description;  // of the skill of a plant's own weapon; else the build has it
};
struct ShowsSkill {
  virtual ~ShowsSkill() = default;
  virtual void ShowSkill(const SkillDetailAsk& ask) = 0;
};

// A skill of a plant, and the build that stands for it now.
struct PlantUnlockBuildConfig {
  Ptr<const ResDef::PlantUnlockConfig> unlockConfig;
  net::PlantType plantType{};
  int32_t plantLevel = 0;
  int32_t buildId = 0;
};

class SkillIconSys : public UIEventItem<SkillItem> {
 public:
  enum class SkillIconType : int32_t { None, Passive, Home, Hybrid, SkillPro, AllType };

  void OnDestroy() override { m_componentList.RemoveAll(); }
  void AddIconComponent(SkillIconType type, Handle<Node> trans);
  void SetAllComponentsActive(bool isActive);
  void SetStateByType(SkillIconType type, bool state);

 private:
  IconComponents m_componentList;
};

struct SkillItem : Bound<SkillItem, SkillItemView, SkillIconSys> {
  using BuildRow = Ptr<const ResDef::BuildConfig>;
  using Tap = Delegate<void(int32_t buildId, int32_t index)>;
  void OnCreate() override;

  // Of a plant: usable from the level of the row on. `hybridText` words it for the plant that grows from it.
  void Init(const Ref<PlantData>& plant, Ptr<const ResDef::PlantUnlockConfig> row, bool hybridText,
            bool detailTap);
  // `replaceBuild`: shown as the build that has taken the skill's place in the battle.
  void Init(const PlantUnlockBuildConfig& skill, bool hybridText, bool detailTap, bool replaceBuild);
  // The level of the player's plant decides on it, if he has that plant.
  void Init(Ptr<const ResDef::PlantUnlockConfig> row, bool detailTap, bool showName, bool unlock);
  void Init(Ptr<const ResDef::PlantUnlockConfig> row, Tap tap, int32_t index);
  // Of a pet with so many stars: they unlock it once the pet is active.
  void InitPetSkill(bool isActive, uint32_t star, Ptr<const ResDef::PetSkillUnlockConfig> row, bool detailTap,
                    bool forceUnlock = false);
  // Of a plant's own weapon. A tap tells more.
  void InitWeaponSkill(bool isActive, int32_t star, Ptr<const ResDef::PlantExclusiveStarConfig> row,
                       bool forceUnlock = false);
  void Init(uint32_t buildId, bool detailTap, bool showName, bool unlock);
  void Init(BuildRow build, bool detailTap, bool showName, bool unlock);
  void Init(BuildRow build, Tap tap, int32_t index, bool showName, bool unlock);
  void Init(std::string_view icon, int32_t quality, bool unlock, bool showName);

  void SetUnlockState(bool unlock, bool showPadlock);
  void SetDesc(std::string_view text);
  void SetSkillNameActive(bool isActive) { m_textDesc->SetActive(isActive); }
  void SetHomeIconVisiable(bool isActive) { SetStateByType(SkillIconType::Home, isActive); }
  void SetSkillProIconVisiable(bool isActive) { SetStateByType(SkillIconType::SkillPro, isActive); }
  void SetBeiDongSkillIconVisiable(bool isActive) { SetStateByType(SkillIconType::Passive, isActive); }
  void ShowDetailTipUI();

  const SkillDetailAsk& Shown() const { return m_shown; }
  // The row that unlocks the shown skill of a plant; none for other skills.
  Ptr<const ResDef::PlantUnlockConfig> PlantUnlockConfig() const { return m_unlocks; }

 private:
  void ShowPlantSkill(BuildRow build, const ResDef::PlantUnlockConfig& row, int32_t plantLevel, bool isPassive,
                      bool hybridText, bool detailTap);
  void ShowBuild(BuildRow build, bool showName, bool unlock);
  void BindDetail(bool detailTap);
  void BindTap(int32_t buildId, Tap tap, int32_t index);
  void OnClickDetail(Handle<SkillItem>) { ShowDetailTipUI(); }

  SkillDetailAsk m_shown;
  Ptr<const ResDef::PlantUnlockConfig> m_unlocks;
};
