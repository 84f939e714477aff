/*
 * Builds the data from which each kind of actor is made. The factories share Make for the kind,
 * side and owner, then move the parameters for that kind onto the heap. Place and scale keep their
 * defaults until the caller sets them with SetBornPos and SetBornScale.
 */
#include "battle/actor/actor_create_data.h"

#include "battle/player/battle_player.h"

namespace BattleCore {
namespace {

// Stores only a pointer to the player, who must therefore outlive the data.
ActorEntityCreateData Make(ActorEntityType type, ActorEntitySide side, BattlePlayer& ownPlayer) {
  ActorEntityCreateData data;
  data.m_actorType = type;
  data.m_side = side;
  data.m_ownPlayer = &ownPlayer;
  return data;
}

}  // namespace

// Copies the values under the names used here: the `mainGun` fields of the start data become the
// `gun` fields.
GamePlayerCreateParam::GamePlayerCreateParam(const BattlePlayerCreateParam& start)
    : bodyType(start.bodyType),
      fashionID(start.fashionID),
      weaponFashionID(start.weaponFashionID),
      gunFashionID(start.mainGunFashionID),
      gunSkillLevel(start.mainGunSkillLevel),
      gunBulletLevel(start.mainGunBulletLevel),
      m_gunFashionStarDatas(start.GunFashionStarDatas),
      m_baseAttrData(start.m_baseAttrData) {}

// Leaves m_gridIdx and m_baseAttrData at their defaults, so whoever places the copy has to fill
// them in. A field added to the struct isn't copied until it is listed here.
PlantCreateParam PlantCreateParam::Clone() const {
  PlantCreateParam copy;
  copy.m_plantID = m_plantID;
  copy.m_mergeLv = m_mergeLv;
  copy.m_residueHp = m_residueHp;
  copy.m_swallowNum = m_swallowNum;
  return copy;
}

// The parameters hold unique pointers and can't be copied, so the caller has to move them in. The
// side is passed separately and may differ from that of the owner.
ActorEntityCreateData ActorEntityCreateData::CreateMonsterCreateData(MonsterCreateParam param,
                                                                     ActorEntitySide side,
                                                                     BattlePlayer& ownPlayer) {
  ActorEntityCreateData data = Make(ActorEntityType::eMonster, side, ownPlayer);
  data.m_monsterParam = std::make_unique<MonsterCreateParam>(std::move(param));
  return data;
}

// A player's actor takes the side of its owner, so there is no side to pass.
ActorEntityCreateData ActorEntityCreateData::CreatePlayerCreateData(GamePlayerCreateParam param,
                                                                    BattlePlayer& ownPlayer) {
  ActorEntityCreateData data = Make(ActorEntityType::eGamePlayer, ownPlayer.Side(), ownPlayer);
  data.m_playerCreateParam = std::make_unique<GamePlayerCreateParam>(std::move(param));
  return data;
}

// This kind has no parameters of its own, so all four parameter pointers stay null.
ActorEntityCreateData ActorEntityCreateData::CreateAoShuData(BattlePlayer& ownPlayer) {
  return Make(ActorEntityType::eAoShu, ownPlayer.Side(), ownPlayer);
}

ActorEntityCreateData ActorEntityCreateData::CreatePlantCreateData(PlantCreateParam param, ActorEntitySide side,
                                                                   BattlePlayer& ownPlayer) {
  ActorEntityCreateData data = Make(ActorEntityType::ePlant, side, ownPlayer);
  data.m_plantCreateParam = std::make_unique<PlantCreateParam>(std::move(param));
  return data;
}

ActorEntityCreateData ActorEntityCreateData::CreatePetCreateData(PetCreateParam param, ActorEntitySide side,
                                                                 BattlePlayer& ownPlayer) {
  ActorEntityCreateData data = Make(ActorEntityType::ePet, side, ownPlayer);
  data.m_petCreateParam = std::make_unique<PetCreateParam>(std::move(param));
  return data;
}

}  // namespace BattleCore
