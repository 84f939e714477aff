// Merges without dragging: plants that have a partner carry an arrow, a button merges whoever can, and each hybrid
// that could be made now is offered as a button of its own.
#pragma once

#include <set>

#include "features/battle/hud/quick_merge_widget.h"
#include "features/battle/merge_board/hybrid_merge_item.h"

struct BattleMergeUIItem;
struct BattleMergeUIWidget;
namespace BattleCore {
class PlantEntity;
}  // namespace BattleCore

struct MergeOffers : Bound<MergeOffers, MergeOffersView, UIWindowWidget> {
  void Init(const BattleMergeUIWidget& board);
  void RegisterEvent() override;
  void OnDestroy() override;
  void OnClickRndQuickMergeBtn();

  // Something has changed. However often in a frame, all pairs are looked at once.
  void Refresh() { RefreshSoon<&MergeOffers::FindPairs>(); }

 private:
  using Item = Handle<BattleMergeUIItem>;
  using Plants = std::vector<BattleCore::PlantEntity*>;
  using Items = std::vector<Item>;

  void FindPairs();
  void OnMerged() { m_mergesUntil = 0; }
  void OnRefreshTempActorsArrow(bool isShown);
  void OnItemClickQuickMerge(uint32_t uid, uint32_t actorId);
  void CheckAllPlantQuickMergeState();
  void ShowArrows();
  void ShowMainButton(bool isShown);
  void OnRefreshHybridMerge();

  bool MergeFirst() const;  // one of those that are marked. False: there is none
  // Whether it has a partner now; with `isNeedRunCmd` it merges with one of them.
  bool CheckCanRandomlyQuickMerge(uint32_t uid, uint32_t actorId, bool isNeedRunCmd) const;
  bool HasPartner(uint32_t uid, uint32_t actorId) const { return CheckCanRandomlyQuickMerge(uid, actorId, false); }
  Plants PlantPartners(const BattleCore::PlantEntity* plant, const BattleMergeUIItem* item) const;
  Items ItemPartners(BattleCore::PlantEntity* plant, const BattleMergeUIItem* item) const;
  bool MergeEqual(uint32_t uid, uint32_t actorId, bool isNeedRunCmd) const;
  bool MergePair(uint32_t uid, uint32_t actorId, bool isNeedRunCmd) const;

  const BattleMergeUIWidget* m_board = nullptr;
  bool m_areArrowsShown = true;
  bool m_isHasQuickMergeMainBtn = false;
  double m_mergesUntil = 0;  // the answer to the last tap comes until then
  Handle<UIEffectGo> m_uiEffGoRndQmBtn1, m_uiEffGoRndQmBtn2;
  std::set<uint32_t> m_markedActors;
  std::vector<Handle<HybridMergeItem>> m_hybridMergeItems;
};
