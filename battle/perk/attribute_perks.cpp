// Perks that make actors stronger, those who come later too.
#include "battle/actor/plant_entity.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/battle_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/perk/game_play_skill_base.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"

namespace BattleCore {
namespace {

void AddLibrary(SkillAttrCmpt& attr, const RowList<CommAttrLibConfig>& library) {
  for (const CommAttrLibConfig* row : library) {
    attr.GPAttr.AddAttrImpact(row->AttrData, IndependentAttrDataMgr::kAllSkills);
  }
}

void AddOwnBuff(ActorEntity& actor, int32_t buffId) {
  if (buffId > 0) actor.BuffMgr->AddBuff(buffId, actor, BuffSource::None);
}

// All plants. Those who come later get the attributes, but not the buff.
struct GPSkillAllPlantAddAttr : GamePlaySkillBase {
  void OnStart() override {
    for (PlantEntity* plant : Player().m_plantMgr->GetAllPlantEntityList()) {
      AddOwnBuff(*plant, IntParam(1));
      AddLibrary(*plant->SkillAttr, Library());
    }
  }
  void OnProcessAdjustAttr(SkillAttrCmpt& attr) override {
    if (attr.OwnActor().ActorType() == ActorEntityType::ePlant) AddLibrary(attr, Library());
  }
  const RowList<CommAttrLibConfig>& Library() const { return Context().cfg->Attr.GetCommAttrLibCfg(IntParam(0)); }
};

constexpr GamePlaySkillRow kPerks[] = {
    {GamePlaySkillFuncType::GPSF_AllPlantAddAttr, MakePerk<GPSkillAllPlantAddAttr>},
};

}  // namespace

std::span<const GamePlaySkillRow> AttributePerks() { return kPerks; }

}  // namespace BattleCore
