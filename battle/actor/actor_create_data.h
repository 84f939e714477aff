// The parameters from which an actor is made. The actor keeps them, and reads them as long as it lives.
#pragma once

#include <memory>

#include "battle/actor/actor_types.h"
#include "battle/attr/actor_attr_data.h"
#include "battle/num/ordered_list.h"
#include "battle/num/ts_vector.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

struct MonsterCreateParam {
  uint32_t m_monsterID = 0;
  uint32_t m_waveID = 0;
  uint32_t m_waveVisualID = 0;
  bool m_isShareWave = false;
  uint32_t m_pathID = 0;
  BuildPathType m_buildPathType = BuildPathType::None;
  int32_t m_nextPathIndex = 0;
  uint32_t m_dropItemGroupID = 0;
  uint32_t m_dropItemCount = 0;
  FP m_dropItemRatio;
  FP m_lifeTIme;
  FP m_outDisByPlayer;
  uint32_t m_moveBornPosID = 0;
  FP m_atkAddRate;  // factors; 0 changes nothing
  FP m_hpAddRate;
  FP m_damageReduceRate;
  TSVector m_bronCentrPos;
  uint32_t m_destructibleId = 0;
  std::unique_ptr<ActorAttrData> m_baseAttrData;  // replaces the values of the tables
  bool SkillSummon = false;
  std::unique_ptr<ActorAttrData> m_summonAttr;  // from the actor that has summoned this one
  int32_t m_exp = 0;
};

struct GamePlayerCreateParam {
  uint8_t bodyType = 0;
  uint32_t fashionID = 0;
  uint32_t weaponFashionID = 0;
  uint32_t gunFashionID = 0;
  uint32_t gunSkillLevel = 0;
  uint32_t gunBulletLevel = 0;
  List<BattleGunFashionData> m_gunFashionStarDatas;
  ActorAttrData m_baseAttrData;

  GamePlayerCreateParam() = default;
  explicit GamePlayerCreateParam(const BattlePlayerCreateParam& start);
};

struct PetCreateParam {
  uint32_t m_petID = 0;
  int32_t m_residueHp = 0;
  ActorAttrData m_baseAttrData;
};

struct PlantCreateParam {
  int32_t m_plantID = 0;
  int32_t m_mergeLv = 0;
  int32_t m_gridIdx = 0;
  int32_t m_residueHp = 0;
  int32_t m_swallowNum = 0;
  ActorAttrData m_baseAttrData;

  // The parameters for another plant of the same kind, which isn't on the board yet.
  PlantCreateParam Clone() const;
};

struct ActorEntityCreateData {
  ActorEntitySide m_side = ActorEntitySide::SideNone;
  BattlePlayer* m_ownPlayer = nullptr;
  ActorEntityType m_actorType = ActorEntityType::eActorNone;
  TSVector m_bornPos;
  TSVector m_bornForward;
  FP m_bornScale = 1;
  TSVector m_endTargetPos;
  // At most one of these is set: the one for the actor's kind.
  std::unique_ptr<MonsterCreateParam> m_monsterParam;
  std::unique_ptr<GamePlayerCreateParam> m_playerCreateParam;
  std::unique_ptr<PlantCreateParam> m_plantCreateParam;
  std::unique_ptr<PetCreateParam> m_petCreateParam;

  static ActorEntityCreateData CreateMonsterCreateData(MonsterCreateParam param, ActorEntitySide side,
                                                       BattlePlayer& ownPlayer);
  static ActorEntityCreateData CreatePlayerCreateData(GamePlayerCreateParam param, BattlePlayer& ownPlayer);
  static ActorEntityCreateData CreateAoShuData(BattlePlayer& ownPlayer);
  static ActorEntityCreateData CreatePlantCreateData(PlantCreateParam param, ActorEntitySide side,
                                                     BattlePlayer& ownPlayer);
  static ActorEntityCreateData CreatePetCreateData(PetCreateParam param, ActorEntitySide side,
                                                   BattlePlayer& ownPlayer);

  void SetBornPos(TSVector bornPos, TSVector forward) {
    m_bornPos = bornPos;
    m_bornForward = forward;
  }
  void SetBornScale(FP bornScale) { m_bornScale = bornScale; }
};

}  // namespace BattleCore
