// What decorates the player's farm: all that he owns, what is new, what stands there, and what he has chosen in
// the editor, which nobody else keeps. Part of HomeDataMgr.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSFarmDataNotify;
struct CSPlayerFarmDataNotify;
}  // namespace net
namespace ResDef {
struct FashionConfig;
}

enum class HomeDecorationTypeDefine : int32_t {
  None,
  ThemeBg,
  House,
  Land,
  Shop = 5,
  Task,
  Pet,
  Player = 10,
  RandomEvent = 101
};

class FarmDecorations {
 public:
  using ByType = Dict<int32_t, List<int32_t>>;  // ids of decorations by their HomeDecorationTypeDefine

  // --- In use, as the server has told last
  const List<int32_t>& GetTypeUsingDecorationIDList(int32_t type) const;  // empty: none
  void TryAddNewDecorationDataInDic(int32_t type, int32_t id) { m_usingDecorationDic[type].push_back(id); }
  int32_t TryGetCurPlayerSelfDecID() const;  // how the player looks on his farm

  // --- The editor's choice
  ByType& CacheSelectedDecorationDic() { return m_cacheSelectedDecorationDic; }
  void ResetDecorationDic();
  bool IsChangeDecorations() const;

  // --- Owned and new ones. Parent types are the editor's tabs.
  const List<int32_t>& GetAllUnlockDecorationList() const { return m_unlockDecorationList; }
  bool CheckDecorationIsUnlock(int32_t id) const { return m_unlockDecorationList.Contains(id); }
  bool IsDecorationNewUnlock(int32_t id) const { return m_newUnlockDecorationList.Contains(id); }
  bool CheckHasNewUnlockDecoration() const { return !m_newUnlockDecorationList.empty(); }
  bool HasNewUnlockDecorationByType(int32_t type) const;
  bool HasNewUnlockDecorationByBigType(int32_t parentType) const;
  void TryDeleteNewUnlockDecoration(int32_t id);  // the player has seen it

  // The clothes that a look of the player's figure stands for. None for an unknown one.
  Ptr<const ResDef::FashionConfig> GetFashionConfigByFarmDecorationID(int32_t id);

 protected:
  void UpdateDecorations(const net::CSFarmDataNotify& notify);
  void ClearRandomEvents();  // the farm's page adds those that it shows
  // `isFirst`: the first notice of a login, which celebrates nothing.
  void UpdateOwnedDecorations(const net::CSPlayerFarmDataNotify& notify, bool isFirst);
  void ForgetDecorations();

 private:
  ByType m_usingDecorationDic;
  ByType m_cacheSelectedDecorationDic;
  List<int32_t> m_unlockDecorationList;
  List<int32_t> m_newUnlockDecorationList;
  Dict<int32_t, Ptr<const ResDef::FashionConfig>> m_fashionCfgDic;
};
