// What plants give to others on the board, once a perk has taught it to them. Two ways:
// An area effect gives a build to the plants around each plant of one kind. Links remember who gives what to whom,
// so that a plant that comes or goes only touches those it concerns. A full effect gives attributes to all plants
// of one element, once for each plant of one kind.
#pragma once

#include <memory>
#include <vector>

#include "battle/actor/actor_ref.h"
#include "battle/board/grid_graph_data.h"
#include "battle/config/board.h"
#include "battle/num/flat_map.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class BattlePlayer;
class PlantEntity;

struct GridEffectFuncData {
  int32_t ownerPlantId = 0;
  const BattleGridAreaCfg* AreaCfg = nullptr;  // none: the whole board
  GridGraphData AreaGraphData;                 // knows which of its cells lies on the plant
  const BattleGridEffectCfg* EffectCfg = nullptr;
};

// An effect of another plant that reaches this one.
struct GridEffectTargetItemLinkData {
  uint32_t SourceActorId = 0;
  const GridEffectFuncData* EffectData = nullptr;
};

struct GridFullEffectFuncData {
  int32_t ownerPlantId = 0;
  uint32_t onlyEffectID = 0;  // the perk's id
  int32_t maxActiveNum = 0;
  int32_t MagicTargetType = 0;
  uint32_t AttrLibraryID = 0;
};

// Whether an effect is for a plant: for all, or for those of one kind of magic, of damage or of plant.
bool MeetsTrigger(const BattleGridEffectCfg& effect, const PlantEntity& plant);

class GridEffectDataMgr {
 public:
  explicit GridEffectDataMgr(BattlePlayer& owner);
  void Destroy();

  // From now on plants of this kind give the effect to their area; an area of -1 is the whole board.
  void AddEffectFunc(int32_t plantId, int32_t graphAreaId, uint32_t effectId);
  // Called when a plant was placed on the board.
  void OnPutItem(uint32_t actorId);
  // The effects that reach a plant.
  const OrderedList<GridEffectTargetItemLinkData>& GetTargetItemLinkDataList(uint32_t actorId) const;
  // The effects that plants of this kind give, for views.
  OrderedList<const GridEffectFuncData*> GetGridEffectByCurPlantId(int32_t plantId) const;
  // The cells that an effect reaches from a plant on `gridIdx`.
  OrderedList<int32_t> AreaCells(const GridEffectFuncData& effect, int32_t gridIdx) const;

  // Adds a full effect. Does nothing when the perk has added it already.
  void AddNewFullEffect(const GridFullEffectFuncData& effect);
  // Called when a plant was made.
  void ProcessFullPlantEffect(PlantEntity& plant);

 private:
  struct SourceLink {
    const GridEffectFuncData* EffectData = nullptr;
    OrderedList<uint32_t> TargetItemActorIds;
    OrderedList<int32_t> TargetGridIdxs;  // without those under the plant itself
  };
  struct GridLink {
    uint32_t SourceActorId = 0;
    const GridEffectFuncData* EffectData = nullptr;
  };
  struct FullEffect : GridFullEffectFuncData {
    int32_t curActiveNum = 0;
    FlatMap<uint32_t, int32_t> possessEffectDatas;  // how often each plant has the effect
  };

  void ProcessOnePlantEffect(const GridEffectFuncData& effect, PlantEntity& source, bool recordGrid);
  void AddTarget(const GridEffectFuncData& effect, uint32_t sourceId, uint32_t targetId);
  SourceLink* FindSourceLink(uint32_t sourceId, const GridEffectFuncData& effect);
  void ReCheckGridEffect(const GridLink& link, PlantEntity& put);
  void OnActorDestroy(ActorEntity& actor);
  void OnActorKill(ActorRef killer, ActorEntity& victim);
  void RemoveSource(uint32_t actorId);
  void RemoveTarget(uint32_t actorId);
  void ReApply(uint32_t actorId) const;
  void RemoveFromFullEffects(const PlantEntity& plant);
  void TargetEffect(FullEffect& effect, PlantEntity* only);
  void UpdateStacks(FullEffect& effect, PlantEntity& plant, int32_t before);
  void ChangeStacks(const FullEffect& effect, PlantEntity& plant, int32_t change) const;

  BattlePlayer& m_owner;
  std::vector<std::unique_ptr<GridEffectFuncData>> m_allEffects;
  FlatMap<uint32_t, OrderedList<SourceLink>> m_sourceToLinkData;                    // by giving plant
  FlatMap<uint32_t, OrderedList<GridEffectTargetItemLinkData>> m_targetToLinkData;  // by getting plant
  FlatMap<int32_t, OrderedList<GridLink>> m_targetGridToLinkData;                   // by cell
  std::vector<std::unique_ptr<FullEffect>> m_allFullEffects;
};

}  // namespace BattleCore
