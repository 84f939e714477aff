/*
 * Creates one player's hero and keeps the tally of damage recorded for that player. The tally
 * starts from the figures in the create parameters, and later damage is added through
 * RecordPlayerDamage. A change is announced by a merged visual event without figures; readers
 * fetch those through the getters. The constructor subscribes to actor deaths, and Destroy must
 * run before this object goes away, or the callback would point to a dead manager.
 */
#include "battle/player/player_entity_mgr.h"

#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/player_entity.h"
#include "battle/config/level.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"

namespace BattleCore {

PlayerEntityMgr::PlayerEntityMgr(BattlePlayer& ownPlayer) : m_ownPlayer(ownPlayer) {
  ownPlayer.Context().actorMgr->OnActorDieAction.Add<&PlayerEntityMgr::OnActorDied>(this);
  AddDamages(m_playerRunData.DamageDataList, ownPlayer.CreateParam().playerEntityRunData.DamageDataList);
  ownPlayer.Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_ENTITY_DMG_CHG, Queueing::Merge);
}

void PlayerEntityMgr::Destroy() {
  m_ownPlayer.Context().actorMgr->OnActorDieAction.Remove<&PlayerEntityMgr::OnActorDied>(this);
}

void PlayerEntityMgr::CreatePlayerEntity() {
  BattleContext& context = m_ownPlayer.Context();
  auto data =
      ActorEntityCreateData::CreatePlayerCreateData(GamePlayerCreateParam(m_ownPlayer.CreateParam()), m_ownPlayer);
  TSVector pos;
  // Without a chapter config, pos keeps its default value and the hero is still created.
  if (const ChapterConfig* chapter = context.logic->GetCurChapterConfig()) {
    pos = {chapter->MainPlayerPos.X, 0, chapter->MainPlayerPos.Y};
  }
  data.SetBornPos(m_ownPlayer.PlaceOnOwnSide(pos), TSVector::forward);
  auto* hero = dynamic_cast<PlayerEntity*>(context.actorMgr->CreateActorEntity(std::move(data)));
  if (hero) hero->SendStateEvent(ActorStateEvent::Actor_EnterAppear);
  m_mainPlayerEntity = hero;
}

void PlayerEntityMgr::RecordPlayerDamage(const DamageInfo& damage, int32_t monsterType) {
  SetDamageData(m_playerRunData.DamageDataList, damage.WithShields(), monsterType);
  m_ownPlayer.Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_ENTITY_DMG_CHG, Queueing::Merge);
}

void PlayerEntityMgr::OnActorDied(ActorEntity& actor) {
  // Deaths of all kinds of actors arrive here, so other types and the heroes of other players are
  // dropped first.
  if (actor.ActorType() != ActorEntityType::eGamePlayer || actor.OwnPlayer != &m_ownPlayer) return;
  actor.SendStateEvent(ActorStateEvent::Actor_Die);
}

}  // namespace BattleCore
