// The plants of a player: those the player brought, those on the board and the damage they have done. Plants are
// placed, moved, raised and destroyed here; whether they may be, the merge board decides.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/num/flat_map.h"
#include "battle/num/ordered_list.h"
#include "battle/num/ts_vector.h"
#include "battle/record/player_records.h"

namespace BattleCore {

struct DamageInfo;
struct RandomPlantUpLvData;
class ActorEntity;
class BattlePlayer;
class PlantEntity;

class BattlePlantMgr {
 public:
  explicit BattlePlantMgr(BattlePlayer& ownPlayer);
  void Destroy();

  // For the start of a level: puts back the plants that were saved, and in duels the hybrids of the fight plan.
  void InitPlantOnMapGrid();
  void InitFightPlanPlantOnMapGrid();

  struct NewPlant {
    int32_t plantID = 0;
    int32_t mergeLv = 0;
    int32_t gridIdx = 0;    // the plant's first cell
    uint32_t actorID = 0;   // 0: a new id
    int32_t residueHp = 0;  // below 1: all hit points
    int32_t swallowNum = 0;
  };
  // Null for a plant without row. Cells aren't checked: callers know that they are free and open.
  PlantEntity* CreatePlant(const NewPlant& plant);
  // False when the plant is destroyed already.
  bool DestroyPlant(PlantEntity& plant);
  void PlantMoveToTargetIdx(PlantEntity& plant, int32_t gridIdx);

  // A new plant with all its hit points takes the place of the old one, so callers go on with the answer. `raised`
  // gets the plant's change, for callers that tell the view.
  PlantEntity* UpPlantLv(PlantEntity& plant, int32_t upLevel, OrderedList<RandomPlantUpLvData>* raised = nullptr);
  PlantEntity* DownPlantLv(PlantEntity& plant, int32_t newLv);
  // Turns the plant into another kind, which must cover just one cell; null otherwise.
  PlantEntity* ChangePlantToNewPlant(PlantEntity& plant, int32_t newPlantID);
  // Raises `count` plants that can still rise, of any kind when the id is 0. Draws once for each, unless all rise.
  void RandomUpPlant(int32_t count, int32_t upLevel, int32_t plantID, OrderedList<RandomPlantUpLvData>* raised);
  // Plants that pay gold do so when a merge stage begins.
  void TriggerStartFunc();

  // The plants on the board, in the order in which they were made. Null, 0 or empty when there is none.
  const OrderedList<PlantEntity*>& GetAllPlantEntityList() const { return m_plantEntityList; }
  int32_t GetPlantEntityCnt() const { return m_plantEntityList.Count(); }
  PlantEntity* GetPlantByActorID(uint32_t actorID) const;
  PlantEntity* GetPlantEntityByGridIdx(int32_t gridIdx) const;  // the plant that covers the cell
  int32_t GetFightPlantCount(int32_t plantId) const;
  int32_t GetPlantCntByMagicType(uint32_t magicType) const;
  int32_t GetPlantMergeLv(int32_t plantId) const;
  int32_t GetLowMergeLvInAllPlant() const;  // the greatest number on an empty board
  // The answer never has universal plants.
  OrderedList<PlantEntity*> GetAllPlantByMergeLv(int32_t mergeLv, int32_t exPlantId, bool exHybridPlant) const;
  int32_t GetFightPlantTypeNum(uint32_t specMagicType) const;  // 0: of any element, here and below
  void GetAllGridPlantID(IdSet& ids, uint32_t magicType) const;

  // The plants that the player brought to the battle.
  const List<BattleBasePlantData>& GetAllPickPlantBaseData() const;
  const BattleBasePlantData* GetPlantBaseData(int32_t plantId) const;
  bool CheckGoIntoBattlePlant(int32_t plantId) const { return GetPlantBaseData(plantId); }
  int32_t GetGoIntoMagicTypePlantCnt(uint32_t magicType) const;
  int32_t GetPlantLv(int32_t plantId) const;  // of hybrids too
  uint32_t GetPlantStarLv(int32_t plantId) const;
  // Hybrids that the player knows how to make.
  bool CheckHasFormula(int32_t plantID) const;
  int32_t GetHybridPlantLevel(int32_t plantID) const;
  // Whether the plant's level is too low for this build of it.
  bool CheckBuildUnlock(int32_t plantId, uint32_t buildID) const;

  // Lists for the player's windows. The plants the player brought and the hybrids that have stood on the board;
  OrderedList<int32_t> GetAllShowPlantID() const;
  // the plants that the player brought and all hybrids that the player knows;
  void GetAllStartPlantID(OrderedList<int32_t>& ids, uint32_t specMagicType) const;
  // the plants that the player brought and whatever did damage or stands on the board.
  OrderedList<int32_t> GetAllFightPlantID() const;

  void RecordPlantDamage(int32_t plantID, const DamageInfo& damage, int32_t monsterType);
  const PlantRunData* GetPlantRunData(int32_t plantID) const;
  const List<PlantRunData>& GetAllPlantRunData() const { return m_listPlantRunData; }
  int64_t GetCurAllDamage() const;
  int64_t GetMonsterTypeDamage(int32_t type) const;

  List<BattleGridPlantData> SnapGridPlants() const;

 private:
  void OnActorCreate(ActorEntity& actor);
  void OnActorDied(ActorEntity& actor);
  void OnActorDestroy(ActorEntity& actor);
  PlantEntity* OwnPlant(ActorEntity& actor) const;
  void RemovePlant(PlantEntity& plant);
  TSVector PlantPos(int32_t plantID, int32_t gridIdx) const;
  void LinkCells(PlantEntity& plant);
  PlantEntity* Replace(PlantEntity& plant, int32_t plantID, int32_t mergeLv);
  void TriggerPlantFunc(PlantEntity& plant);
  PlantRunData& RunDataOf(int32_t plantID);

  BattlePlayer& m_ownPlayer;
  OrderedList<PlantEntity*> m_plantEntityList;
  List<PlantRunData> m_listPlantRunData;  // in the order in which kinds first did damage
  IdSet m_shownHybrids;
};

}  // namespace BattleCore
