// A line-up on a board: on which cells hybrid plants stand, and which spells and pets fight beside them. Windows
// change the present one; what the server has told stays beside it, until the server tells more.
#pragma once

#include <memory>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "game/grid_plans/grid_plan_mode.h"

namespace net {
struct CSGridFightEntry;
struct CSNotifyPvpDuelFightData;
}  // namespace net

enum class BattleFightPlanType : int32_t { None, PVP, LeagueBoss };

struct BattleFightPlanData : RefCounted {
  using Plants = Dict<int32_t, int32_t>;  // by id: the cell of its lower left corner
  using Slots = Dict<uint8_t, uint32_t>;  // by slot, in the order of the table; 0: empty

  BattleFightPlanData(BattleFightPlanType type, std::unique_ptr<GridPlanMode> mode);
  void OnInit();  // as soon as there are tables
  void OnRoleLogout();

  // --- Plants
  void AddNewPlantIdInPvpPlan(int32_t plantId, int32_t cell);
  bool RemovePlantIdInPvpPlan(int32_t plantId) { return InPvpPlanPlantId.Remove(plantId); }
  bool CheckPlantIdIsInPvpPlan(int32_t plantId) const { return InPvpPlanPlantId.Contains(plantId); }
  bool CanPlantUpPlan(int32_t plantId) const { return m_mode->CanPlantUpPlan(static_cast<uint32_t>(plantId)); }
  // Whether the line-up may hold `addCnt` more plants. If not, the player reads why.
  bool CheckCurPlanIsMaxOrMinInPlan(int32_t addCnt) const;
  bool IsGridLock(int32_t cell) const { return !m_openCells.Contains(cell); }
  uint32_t GetEmbattleMapID() const { return m_mode->MapId(); }

  // --- Spells and pets
  bool IsNeedAoShuFightPlan() const { return PlanType != BattleFightPlanType::LeagueBoss; }
  // The slot into which a tap puts a spell or pet, or from which it takes one.
  struct Slot {
    uint8_t Id = 0;     // 0: all are taken
    bool IsIn = false;  // the spell or pet is in the line-up already
    bool IsOpen = false;
  };
  Slot GetACanInPlanAoshuSlotId(uint32_t aoshuId) const;
  Slot GetACanInPlanPetSlotId(uint32_t petId) const;
  void DownAllInPlanAoshu();
  void DownAllInPlanPet();

  // --- What the line-up is worth
  int64_t CalcCurPvpEbPlanTotalFightVal() const;
  int32_t GetInPvpPlantTechSum() const;  // the levels of its plants

  // --- Saving
  bool CheckOriginalPlanAlreadyChanged() const;
  void EmbattlePlanSaveReq();  // the plants
  void OnPvpEmbattleAoshuSaveReq();
  void OnPvpEmbattlePetSaveReq();
  void SaveAllPageLatestPlan();
  bool IsSaved() const;  // the server has taken over what SaveAllPageLatestPlan has sent last
  bool HasChangedSinceSaving() const;
  void ForgetChanges();  // back to what the server has told
  int32_t SavesOnLeavingFrom() const { return m_mode->SavesOnLeavingFrom(); }

  // --- What the server tells
  void UpdatePvpDuelEmbattleData(const Ref<net::CSNotifyPvpDuelFightData>& data);
  void UpdateSharedPets(const net::CSNotifyPvpDuelFightData& data);  // all modes have those of duels
  void NotifyLeagueBossGridFightData(const Ref<net::CSGridFightEntry>& entry);

  // The limits of every line-up on a board, and how long a card is held before it can be dragged, in seconds.
  static int32_t MAX_EMBATTLE_PLANT();
  static int32_t MIN_EMBATTLE_PLANT();
  static int32_t MAX_EMBATTLE_AOSHU();
  static float DEFAULT_LONG_PRESS_INTERVAL_TIME();  // until a press counts
  static float DEFAULT_LONG_PRESS_TIME();           // after that

  const BattleFightPlanType PlanType;
  Plants InPvpPlanPlantId;
  Plants OriginalInPvpPlanPlantId;
  Slots InPvpPlanAoShuId;
  Slots OriginalInPvpPlanAoshuId;
  Slots InPvpPlanPetId;
  Slots OriginalInPvpPlanPetId;

 private:
  std::unique_ptr<GridPlanMode> m_mode;
  Plants m_sentPlants;
  Slots m_sentSpells, m_sentPets;
  List<int32_t> m_openCells;
};
