// A player's plants: all that there are, whether he owns them or not, and which of them fight where.
//
//   Ref<PlantData> plant = CurPlayer()->PlantDataMgr->GetPlantData(plantId);   // none for an unknown plant
#pragma once

#include <functional>

#include "base/dict.h"
#include "game/player/plants/plant_data.h"

namespace net {
struct CSFightPlanEntry;
struct CSGSFirstPassChapterEntry;
struct CSGSFirstPassPlan;
struct CSNotifyFightPlanData;
struct CSNotifyPlayerPlantData;
struct CSNotifySyncFightPlanData;
struct CSShowPlantData;
}  // namespace net

// The plants that fight in one kind of battle (FIGHT_PLAN_TYPE).
struct PlantFightPlanData : RefCounted {
  explicit PlantFightPlanData(const net::CSFightPlanEntry& entry);
  explicit PlantFightPlanData(const net::CSShowPlantData& data);  // of another player

  uint8_t Plan = 0;
  uint32_t CurTeamPlanFightVal = 0;
  List<int32_t> PlantIDList;  // by slot
};

struct PlantDataMgr : RefCounted {
  using Plant = Ref<PlantData>;
  using Plants = List<Plant>;

  ~PlantDataMgr() override;

  // --- Plants. `magicType` 0: of any element
  Plant GetPlantData(int32_t plantId) const { return All().Get(plantId); }
  const Dict<int32_t, Plant>& All() const;
  const Plants& GetPlanDataList(net::PlantType plantType) const;  // by their SortingID
  // The plants that the player may see, in the usual order: his own first, then those who fight, then the best.
  Plants GetPlanDatasByMagicType(net::PlantType plantType, int32_t magicType, bool needActive) const;
  Plants GetActivePlantData(net::PlantType plantType, int32_t magicType) const {
    return GetPlanDatasByMagicType(plantType, magicType, true);
  }
  Plants GetActivePlantDataExcludeIds(int32_t magicType, const List<int32_t>& ids) const;
  bool IsUnLock(int32_t plantId) const;
  // Some are known to the player only once he owns them, or can breed with them
  // (PlantConfigMgr::CheckPlantCanShow).
  bool IsKnown(const ResDef::PlantConfig& row) const;
  using Before = std::function<bool(const Plant&, const Plant&)>;
  Plants GetSpecHighFightValPlantList(net::PlantType plantType, int32_t needCnt, const Before& comparsion,
                                      const std::function<bool(const Plant&)>& otherFilter) const;
  static bool CompareToPlant(const Plant& a, const Plant& b);  // whether `a` comes first

  void UpdatePlantData(const Ref<net::CSNotifyPlayerPlantData>& data);

  // --- Who fights
  void UpdateFightPlanData(const Ref<net::CSNotifyFightPlanData>& data);
  void UpdateFightPlanData(const Ref<net::CSShowPlantData>& data);  // of another player
  uint8_t CurFightPlan() const { return m_curFightPlan; }
  void ChangeFightPlan(uint32_t fightPlan);
  Ref<PlantFightPlanData> GetCurFightPlanData() const { return GetFightPlanData(m_curFightPlan); }
  Ref<PlantFightPlanData> GetFightPlanData(uint32_t fightPlan) const;
  List<int32_t> GetFightPlanDataIdList() const;  // of the present plan, in the usual order
  bool CheckPlantIsInCurFightPlan(int32_t plantId) const;
  void UpdateSyncFightPlanData(const Ref<net::CSNotifySyncFightPlanData>& data);
  bool CheckSyncFightPlan(int32_t fightPlan) const { return m_SyncFightPlanDataList.Contains(fightPlan); }
  // The line-ups with which others were the first to pass a chapter.
  void UpdateFirstPassPlanData(const Ref<net::CSGSFirstPassPlan>& data) { m_firstPassPlanData = data; }
  Ref<net::CSGSFirstPassChapterEntry> GetFirstPassChapterPlanData(int32_t chapterID) const;

  // --- Red points
  bool IsShowPlantUpLvRedPoint(net::PlantType type) const;
  bool IsShowPlantUpStarRedPoint() const;
  bool IsShowCanEmbattlePlantRedPoint() const;

  // --- Attributes. Call UpdatePlantAttrData after a change; the values are worked out when somebody asks.
  void UpdatePlantAttrData();
  void UpdatePlantExtraGlobalAttrData() { m_plantExtraAttrDataDirty = true; }
  // What strengthens all plants of this element that take so many cells.
  List<ExtraGlobalAttrData> GetPlantExtraGlobalAttrList(uint32_t MagicType, uint32_t GridCnt);

  int32_t UnlockSlotCnt = 0;

 private:
  static void TellNews(const PlantData& plant, const net::CSPlantEntry& entry);
  void RefreshPlantExtraGlobalAttrData();

  // Made of the tables when somebody first asks.
  mutable Dict<int32_t, Plant> m_dicPlantData;
  mutable Plants m_normal;
  mutable Plants m_hybrid;
  mutable bool m_isFilled = false;
  mutable Dict<int32_t, bool> m_known;  // kept until the player gets other plants

  Dict<uint8_t, Ref<PlantFightPlanData>> m_dicPlanData;
  uint8_t m_curFightPlan = 1;
  List<int32_t> m_SyncFightPlanDataList;
  Ref<net::CSGSFirstPassPlan> m_firstPassPlanData;
  List<ExtraGlobalAttrData> m_plantExtraGlobalAttrDatas;
  bool m_plantExtraAttrDataDirty = false;
};
