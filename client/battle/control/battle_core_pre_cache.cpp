#include "client/battle/control/battle_core_pre_cache.h"

#include "base/format.h"
#include "battle/config/buff.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/config/player.h"
#include "battle/config/player_config_mgr.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/display/skill_disp.h"
#include "battle/record/start_level_param.h"
#include "client/audio/audio_mgr.h"
#include "client/effect/effect_sys.h"
#include "client/skillview/buff_visual.h"
#include "config/rows/fashion.h"
#include "config/rows/goods.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "core/package/mini_game_lib.h"
#include "core/resources/vq_resources.h"
#include "engine/pictures/picture.h"
#include "engine/sound/sound_clip.h"
#include "game/tables/battle_config_managers.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/model_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/param_config_mgr.h"

using BattleCore::BattlePlayerCreateParam;
using BattleCore::ConfigSet;
using BattleCore::SkillBulletEffect;

namespace {

class Collector {
 public:
  Collector(const ConfigSet& config, BattleCacheMetaData& found) : m_config(config), m_found(found) {}

  void Monster(uint32_t id) {
    const BattleCore::MonsterCfg* monster =
        m_monsters.insert(id).second ? m_config.Monster.GetMonsterCfg(id) : nullptr;
    if (!monster) return;
    Model(monster->ModelID);
    for (uint32_t skill : monster->Skills) Skill(skill);
  }

  void Skill(uint32_t id) {
    const BattleCore::SkillBaseConfg* skill =
        m_skills.insert(id).second ? m_config.Skill.GetSkillBaseConfig(id) : nullptr;
    if (!skill) return;
    for (int32_t buff : skill->BuffID) Buff(buff);
    if (skill->SkillDispID > 0) Display(m_config.SkillDisp.GetSkillDispData(skill->SkillDispID));
  }

  // A build can bring skills of its own: those are loaded with it.
  void Build(uint32_t id) {
    const BattleCore::BuildConfig* build = m_config.Build.GetBuildConfig(id);
    if (!build) return;
    for (const BattleCore::AffixEffectGroupCfg* effect :
         m_config.Build.GetAffixSkillEffectGourpCfgs(build->AffixEffectGroupID)) {
      const BattleCore::AffixSkillEffectCfg* change =
          m_config.Build.GetAffixSkillEffectCfg(effect->AffixEffectLinkID);
      if (!change) continue;
      Skill(change->SkillID);
      for (uint32_t skill : change->AddSubSkillID) Skill(skill);
      Buff(change->BuffID1);
      Buff(change->BuffID2);
    }
  }

  void Buff(int32_t id) {
    const BattleCore::BuffConfigClient* buff = id > 0 ? m_config.Buff.GetBuffConfig(id) : nullptr;
    const auto look = buff ? LookOfBuff(*buff, 1) : nullptr;
    if (!look) return;
    for (const auto& each : look->Effect) Path(each.Effect);
    Path(look->EndEffect.Effect);
  }

  void Gem(int32_t id) {
    const BattleCore::GemBaseConfig* gem = m_config.Item.GetGemBaseConfig(id);
    if (!gem) return;
    Build(gem->BuildID);
    Buff(gem->BuffID);
    const auto linked = ItemTables().GetGemBaseConfig(id);
    if (!linked) return;
    for (uint32_t skill : linked->LinkSkill) Skill(skill);
  }

  void Model(uint32_t id) {
    const auto model = id != 0 ? ModelConfigMgr::Instance().GetModelConfig(id) : nullptr;
    if (!model) return;
    Icon(model->ModelFile);
    Icon(model->FlipYModelFile);
    Icon(model->DeathFrameConfigFile);
    Path(model->HitEffect);
    Effect(model->RelifeEffID);
    Path(model->DeathEffect.Path);
    Sound(model->DeathEffectSound);
    for (const auto& hit : AudioConfigMgr::Instance().GetHitSoundId(1, model->HitSoundMatId)) Sound(hit->SoundID);
  }

  void Plant(int32_t id) {
    const auto plant = PlantTables().GetPlantConfig(id);
    if (!plant) return;
    Skill(static_cast<uint32_t>(plant->SkillId));
    Buff(plant->BuffID);
    for (const auto& merge : BattlePlantCfgMgr::Instance().GetBattleItemMergeCfgList(id)) Build(merge->BuildID);
    for (uint32_t model : PlantIcons(*plant)) Model(model);
  }

  // The icon models that are shown for a plant: its own, and those of its view.
  std::vector<uint32_t> PlantIcons(const ResDef::PlantConfig& plant) {
    const int32_t viewId = plant.ViewID != 0 ? plant.ViewID : plant.PlantID;
    const auto view = PlantTables().GetPlantViewConfig(viewId);
    std::vector<uint32_t> models;
    if (!view) return models;
    for (const auto& look : view->ViewInfo) {
      Icon(look.MergeIcon);
      Icon(look.BookIcon);
      models.push_back(static_cast<uint32_t>(look.ModelId));
    }
    return models;
  }

  void Clothes(const BattlePlayerCreateParam& player) {
    Model(Fashion(player.bodyType, player.fashionID, ResDef::FuncIdDef::DefaultClothFashionID));
  }

  void Gun(const BattlePlayerCreateParam& player) {
    const uint32_t id = Fashion(player.bodyType, player.mainGunFashionID, ResDef::FuncIdDef::DefaultGunFashionID);
    if (const auto gun = ModelConfigMgr::Instance().GetWeaponModelConfig(id)) Icon(gun->ModelData.ModelFile);
  }

  // Answers the fashion's model, and collects its skill.
  uint32_t Fashion(uint8_t body, uint32_t id, ResDef::FuncIdDef plain) {
    if (id == 0) id = static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(plain));
    const auto fashion = id != 0 ? FashionTables().GetFashionConfig(id) : nullptr;
    if (!fashion) return 0;
    Skill(fashion->RelationSkillID);
    Build(fashion->BuildID);
    return ModelConfigMgr::Instance().GetFashionModelId(static_cast<ResDef::RoleBodyType>(body), id);
  }

  void Effect(uint32_t id) {
    if (id != 0) Path(EffectSys::CommonEffect(id).Path);
  }
  void Path(const std::string& path) {
    if (!path.empty()) m_found.m_resList.insert(path);
  }
  void Icon(const std::string& name) {
    if (!name.empty()) m_found.m_iconList.insert(name);
  }

 private:
  void Sound(int32_t id) {
    if (id > 0) m_found.m_soundList.insert(id);
  }

  void Display(const BattleCore::SkillDispData& skill) {
    for (const BattleCore::SkillElemEffect& each : skill.m_allElemEffect) {
      for (const BattleCore::SkillEffectInfo* info :
           {&each.m_effectInfo, &each.m_effectInfo2, &each.m_effectInfo3, &each.m_effectInfo4, &each.m_effectInfo5,
            &each.m_effectInfoBack}) {
        Path(info->m_prefabPath);
      }
    }
    for (const BattleCore::SkillElemBullet& each : skill.m_allElemBullet) {
      const BattleCore::SkillBulletData& data = each.m_bulletData;
      for (const SkillBulletEffect* effect :
           {&data.m_bulletEffect, &data.m_bulletEffect2, &data.m_bulletEffect3, &data.m_bulletEffect4}) {
        Path(effect->m_prefabPath);
      }
    }
    for (const BattleCore::SkillElemShootPoint& each : skill.m_allElemShootPoint) {
      Path(each.m_effectInfo.m_prefabPath);
      Path(each.m_etraEffectInfo.m_prefabPath);
    }
    for (const BattleCore::SkillElemLightChain& each : skill.m_allElemLightChain) {
      const BattleCore::SkillLightChainData& data = each.m_chainData;
      for (const SkillBulletEffect* effect :
           {&data.m_startEffect, &data.m_lightingEffect, &data.m_lightingEffect2, &data.m_lightingEffect3}) {
        Path(effect->m_prefabPath);
      }
    }
    for (const BattleCore::SkillElemSound& each : skill.m_allElemSound) Sound(each.m_audioConfig.m_soundResId);
    for (const BattleCore::SkillElemBuff& each : skill.m_allElemBuff) {
      if (each.m_buffIdSourceType == BattleCore::SKillBuffIdSourceType::SpecBuffId) Buff(each.m_buffId);
    }
    for (const BattleCore::SkillElemSummonNpc& each : skill.m_allElemSummonNpc) Monster(each.m_npcResID);
  }

  const ConfigSet& m_config;
  BattleCacheMetaData& m_found;
  std::set<uint32_t> m_monsters, m_skills;  // already collected: they can name each other in a ring
};

void CollectMap(Collector& collect, uint32_t mapId) {
  const auto map = LevelTables().GetMapCfg(mapId);
  if (!map) return;
  collect.Path(map->MapResPath);
  collect.Icon(map->GridIcon);
  for (const auto& effect : map->MapEffectInfos) collect.Path(effect.EffectPath);
  if (map->TeleportEffect.PermanentEffectID == 0) return;
  collect.Effect(map->TeleportEffect.PermanentEffectID);
  collect.Effect(map->TeleportEffect.TriggerEffectID);
}

void CollectPlayer(Collector& collect, const BattlePlayerCreateParam& player) {
  collect.Clothes(player);
  collect.Gun(player);
  for (const auto& plant : player.BasePlantData) collect.Plant(plant.PlantId);
  for (const auto& plant : player.HybridPlants) collect.Plant(static_cast<int32_t>(plant.PlantID));
  for (const auto& plant : player.FightPlanPosData) collect.Plant(plant.ItemID);
  for (uint32_t build : player.SelectedBuildIdList) collect.Build(build);
  for (uint32_t build : player.BuildIDs) collect.Build(build);
  for (int32_t gem : player.GemList) collect.Gem(gem);
  for (const auto& spell : player.AoShuEntrys) collect.Skill(static_cast<uint32_t>(spell.SkillID));
}

}  // namespace

BattleCacheMetaData BattleCorePreCache::CollectPreloadList(const ConfigSet& config,
                                                           const BattleCore::StartLevelParam& start) {
  constexpr char kMerge[] = "Effect/Merged", kNumber[] = "UI/DamageTip", kGuide[] = "UI/ForceGuideUI";
  SkillConfigMgr::Instance().PreloadEffectGroupConfigs();  // shots ask it which variant of an effect to show
  BattleCacheMetaData found;
  Collector collect(config, found);
  collect.Path(kMerge);
  collect.Path(kNumber);
  if (start.IsGuide) collect.Path(kGuide);
  // Effects of the merge board: gold and chips, merges, the lights that lead to merge partners, and its buttons.
  constexpr uint32_t kOfMergeBoard[] = {10, 59, 60, 61,  110, 143, 144, 145, 146, 7,
                                        9,  11, 12, 148, 322, 92,  578, 650, 662, 663};
  for (uint32_t effect : kOfMergeBoard) collect.Effect(effect);
  collect.Icon("range");  // the ring around a held plant takes long to draw
  CollectMap(collect, start.m_mapID);
  for (const auto& level : PlantTables().GetMergeLvIconConfigs()) collect.Icon(level->IconName);
  for (const auto& item : PlantTables().GetNotNeedPickItems()) collect.PlantIcons(*item);
  for (const BattleCore::LevelWaveConfig* wave : config.Level.GetLevelWaves(start.m_levelID))
    collect.Monster(wave->MonsterID);
  for (const BattlePlayerCreateParam& player : start.m_battlePlayerCreateParam) CollectPlayer(collect, player);
  return found;
}

void BattleCorePreCache::SyncPreloadAsset(const BattleCacheMetaData& found) {
  for (const std::string& path : found.m_resList) VqResources::PreloadResourceAsset(path);
  for (const std::string& icon : found.m_iconList) Pictures::Find(icon);
  if (MiniGameLib::IsMiniGame()) return;  // the host of a mini game plays sounds itself
  for (int32_t sound : found.m_soundList) {
    const auto played = AudioConfigMgr::Instance().GetSoundItemCfg(sound);
    if (!played) continue;
    for (const auto& clip : played->ClipPaths) {
      if (!clip.Path.empty()) SoundClip::Find(clip.Path);
    }
  }
}
