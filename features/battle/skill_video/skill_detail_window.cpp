// The words to one skill: every skill icon opens them.
#include "config/rows/function.h"
#include "engine/ui/arrange.h"
#include "features/battle/skill_video/skill_video_ui.h"
#include "features/battle/skill_video/skill_video_windows.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/current_player.h"
#include "game/player/plant_weapons/plant_exc_weapon_data_mgr.h"
#include "game/tables/plant_exc_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/plant_item/skill_item.h"
#include "ui/style/house.h"
#include "ui/window/tip_layer.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

struct FashionSkillDetailUI : Bound<FashionSkillDetailUI, FashionSkillDetailUIView, UIWindow>, ShowsSkill {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  UIWindowType GetWindowType() override {
    bool isBattle = UISys::Mgr().GetUIWindowByType("BattleMainUI");
    return isBattle ? UIWindowType::WindowMaxTop : AboveOthers(*this);
  }
  void BindMemberProperty() override { m_skillItem = CreateWidget<SkillItem>(m_itemSkill); }

  void ShowSkill(const SkillDetailAsk& ask) override {
    if (!ask.Build) return;
    m_textName->SetText(ask.Build->Name);
    bool isOfWeapon = !ask.Description.empty();
    std::string words = isOfWeapon ? ask.Description : Format(ask.Build->Desc, ask.DescValue);
    constexpr int32_t kPassive = 21001090;
    m_textDec->SetText(ask.IsPassive && !isOfWeapon ? G::R(kPassive, words) : words);
    m_skillItem->Init(ask.Build, false, false, ask.IsUnlock);
    ShowWeapon(isOfWeapon ? 0 : ask.PlantId, ask.Build->BuildID);
    PlaceNow(*m_rectLayout);
  }

 private:
  // Shows what the plant's own weapon makes of the skill, if it does.
  void ShowWeapon(int32_t plantId, uint32_t buildId) {
    auto star = plantId > 0 && FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_PLANT_EXCLUSIVE)
                    ? PlantExcTables().GetReplaceStarCfg(buildId)
                    : nullptr;
    m_goExcSkill->SetActive(star != nullptr);
    if (!star) return;
    auto weapon = CurPlayer() ? CurPlayer()->PlantExcWeaponDataMgr->GetPlantExcWeaponEntry(plantId) : nullptr;
    bool works = weapon && weapon->IsActive() && weapon->ExclusiveStar >= static_cast<int32_t>(star->Star);
    m_textExcSkillDec->SetText(works ? star->ExcSkillDesc : Colored(House::Done, star->ExcSkillDesc));
  }
  using FuncType = ResDef::FuncType;
  Handle<SkillItem> m_skillItem;
};

void RegisterSkillDetail() { RegisterWindows<FashionSkillDetailUI>(); }
