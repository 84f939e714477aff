/*
 * Keeps the actors of a battle in step with the lists that find them by id, side and death.
 * Creation picks an id, enters the actor in the lists and then runs its Create; destruction takes
 * it out of them again. In each frame all actors are updated, then their visual events are
 * flushed, and last the dead whose time is up are destroyed. The lists hold plain pointers, while
 * m_memory owns the actors and keeps them after they are destroyed.
 */
#include "battle/actor/actor_entity_mgr.h"

#include <algorithm>

#include "base/format.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/ao_shu_entity.h"
#include "battle/actor/monster_entity.h"
#include "battle/actor/pet_entity.h"
#include "battle/actor/plant_entity.h"
#include "battle/actor/player_entity.h"
#include "battle/ai/ai_search_target_helper.h"
#include "battle/frame/battle_context.h"
#include "battle/move/actor_move_cmpt.h"
#include "battle/search/actor_physics.h"
#include "battle/search/find_target_helper.h"

namespace BattleCore {
namespace {

std::unique_ptr<ActorEntity> MakeActor(ActorEntityType type, BattleContext& context) {
  switch (type) {
    case ActorEntityType::eMonster: return std::make_unique<MonsterEntity>(context);
    case ActorEntityType::eGamePlayer: return std::make_unique<PlayerEntity>(context);
    case ActorEntityType::ePlant: return std::make_unique<PlantEntity>(context);
    case ActorEntityType::eAoShu: return std::make_unique<AoShuEntity>(context);
    case ActorEntityType::ePet: return std::make_unique<PetEntity>(context);
    default: return nullptr;
  }
}

}  // namespace

ActorEntityMgr::ActorEntityMgr(Battle& battle)
    : BattleSystem(battle),
      m_actorPhysics(std::make_unique<ActorPhysics>(*this)),
      m_findTargetHelper(std::make_unique<FindTargetHelper>(*this)),
      m_aiSearchTargetHelper(std::make_unique<AISearchTargetHelper>(*this)) {}
ActorEntityMgr::~ActorEntityMgr() = default;

// The ids count up from 2. After an id that the caller has asked for, the next free one is two higher.
uint32_t ActorEntityMgr::AllocActorId(uint32_t wantedId) {
  // From 4, a wish for 10 moves the counter to 11 and returns 10, so the next free id is 12. The
  // 11 is the substitute if 10 is taken.
  m_nextActorId = std::max(m_nextActorId, wantedId) + 1;
  if (m_actorDic.Contains(m_nextActorId)) {
    for (const ActorEntity* actor : m_listActor) m_nextActorId = std::max(m_nextActorId, actor->ActorID);
    ++m_nextActorId;
  }
  if (wantedId == 0) return m_nextActorId;
  if (!m_actorDic.Contains(wantedId)) return wantedId;
  Context().Report(ReportLevel::Error, Format("actor id {0} is taken, {1} is used", wantedId, m_nextActorId));
  return m_nextActorId;
}

ActorEntity* ActorEntityMgr::CreateActorEntity(ActorEntityCreateData createData, uint32_t actorID) {
  // The id is drawn before the checks below, so a failed creation uses one up too.
  const uint32_t id = AllocActorId(actorID);
  std::unique_ptr<ActorEntity> made = MakeActor(createData.m_actorType, Context());
  if (!made || !createData.m_ownPlayer) return nullptr;
  ActorEntity& actor = *m_memory.emplace_back(std::move(made));
  // This sets Side, which picks the list a few lines below, so it must come first.
  actor.SetBaseData(id, createData.m_side, *createData.m_ownPlayer);
  m_actorDic.Add(id, &actor);
  m_listActor.Add(&actor);
  m_listSide[static_cast<size_t>(actor.Side)].Add(&actor);
  m_actorPhysics->OnBodyChanged(actor.Side);
  // The actor is in the lists already, so code that runs during Create can find it. On failure
  // DestroyActor takes it out again, and OnActorCreate isn't sent.
  if (!actor.Create(std::move(createData))) {
    DestroyActor(actor);
    return nullptr;
  }
  OnActorCreate(actor);
  return &actor;
}

bool ActorEntityMgr::DestroyActor(ActorEntity& actor) {
  if (actor.IsDestroyed()) return false;
  m_listSide[static_cast<size_t>(actor.Side)].Remove(&actor);
  m_actorPhysics->OnBodyChanged(actor.Side);
  // Listeners are told before Destroy, while the actor is still in m_actorDic and m_listActor but
  // no longer in the list of its side.
  OnActorDestroy(actor);
  actor.Destroy();
  m_actorDic.Remove(actor.ActorID);
  m_listActor.Remove(&actor);
  return true;
}

void ActorEntityMgr::FixedUpdate() {
  for (ActorEntity* actor : m_listActor) actor->CallFixedUpdate(Context().deltaTime);
  // Flushing comes before the dead are removed, so an actor that goes in this frame still gets its
  // last visual events out.
  FlushVisualEvent();
  CheckDiedActor();
}

void ActorEntityMgr::FlushVisualEvent() {
  for (ActorEntity* actor : m_listActor) actor->FlushVisualEvent();
}

void ActorEntityMgr::CheckDiedActor() {
  // The index moves on only past actors that stay, because a removal brings the next one into the
  // same slot.
  for (int32_t i = 0; i < m_listDiedActor.Count();) {
    ActorEntity& actor = *m_listDiedActor[i];
    // A player's corpse doesn't go by time; it leaves this list when the player is revived or
    // destroyed elsewhere.
    const bool mayGo =
        actor.ActorType() != ActorEntityType::eGamePlayer && actor.m_waitDestroyTime <= Context().time;
    if (!actor.IsDestroyed() && !mayGo) {
      ++i;
      continue;
    }
    DestroyActor(actor);
    m_listDiedActor.Remove(&actor);
  }
}

void ActorEntityMgr::OnDestroy() {
  // At the end of the battle actors are destroyed directly, without OnActorDestroy, and the lists
  // are cleared only after the loop over them.
  for (ActorEntity* actor : m_listActor) actor->Destroy();
  m_listActor.Clear();
  m_actorDic.Clear();
  m_listDiedActor.Clear();
  for (OrderedList<ActorEntity*>& side : m_listSide) side.Clear();
}

void ActorEntityMgr::OnActorDied(ActorEntity& actor) {
  // A repeated death adds no second entry, but listeners are told each time.
  if (!m_listDiedActor.Contains(&actor)) m_listDiedActor.Add(&actor);
  OnActorDieAction(actor);
}

void ActorEntityMgr::OnActorRelive(ActorEntity& actor) { m_listDiedActor.Remove(&actor); }

const OrderedList<ActorEntity*>& ActorEntityMgr::GetAllActorsBySide(ActorEntitySide side) const {
  return m_listSide[static_cast<size_t>(side)];
}

const OrderedList<ActorEntity*>& ActorEntityMgr::GetAllEnemyActors(ActorEntitySide side) const {
  // For a side other than SideAtk and SideDef, GetEnemySides gives SideNone, so this returns the
  // list of SideNone.
  return GetAllActorsBySide(ActorEntityHelper::GetEnemySides(side));
}

void ActorEntityMgr::GetAllActorsBySide(const ActorEntitySideFilter& filter,
                                        FMultiList<ActorEntity*>& listResult) const {
  // Earlier content of the result is dropped; the new one is grouped by side, in the order of the
  // enum.
  listResult.Clear();
  for (int32_t side = 0; side < static_cast<int32_t>(ActorEntitySide::SideCnt); ++side) {
    const OrderedList<ActorEntity*>& actors = m_listSide[side];
    if (!actors.Empty() && filter.IsMatch(static_cast<ActorEntitySide>(side))) listResult.AddList(actors);
  }
}

bool ActorEntityMgr::IsMoreSameSideActorAhead(ActorRef centerActor) const {
  if (!centerActor || !centerActor->MoveCmpt) return true;
  const int32_t points = centerActor->MoveCmpt->GetRealMovecPathCount();
  const FP distance = centerActor->MoveCmpt->GetMoveDistance();
  int32_t ahead = 0, behind = 0;
  for (const ActorEntity* actor : GetAllActorsBySide(centerActor->Side)) {
    if (actor == centerActor.Get() || actor->IsDied() || !actor->MoveCmpt) continue;
    const int32_t itsPoints = actor->MoveCmpt->GetRealMovecPathCount();
    // A smaller path count is ahead, and at equal counts the greater or equal distance. Against
    // count 3 and distance 5, an actor with 2 is ahead, one with 3 and 5 is too, and one with 4 is
    // behind: 2 >= 1 gives true.
    const bool isAhead =
        itsPoints < points || (itsPoints == points && actor->MoveCmpt->GetMoveDistance() >= distance);
    ++(isAhead ? ahead : behind);
  }
  // An actor with no others to compare gets 0 >= 0, which is true.
  return ahead >= behind;
}

}  // namespace BattleCore
