// What the player has discovered: plants, hybrids and beasts. Each entry that is complete can be claimed once.
#pragma once

#include <array>

#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
enum class TuJianType : int32_t;
struct CSNotifyTuJianData;
struct CSTuJianEntry;
}  // namespace net

struct TuJianData : RefCounted {
  void Update(const Ref<net::CSTuJianEntry>& entry);
  bool IsComplete() const;
  bool IsRecv() const;  // claimed
  const Ref<net::CSTuJianEntry>& TJData() const { return m_tJSrvEntry; }

  net::TuJianType Type{};
  int32_t ID = 0;

 private:
  Ref<net::CSTuJianEntry> m_tJSrvEntry;
};

class TuJianDataMgr : public DataCenterModule<TuJianDataMgr> {
 public:
  using Entry = Ref<TuJianData>;

  void OnRoleLogout() override;
  void UpdateNotifyTuJianData(const Ref<net::CSNotifyTuJianData>& notify);

  Entry GetTuJianData(int32_t id, net::TuJianType type) const;  // none when the player hasn't discovered it
  List<int32_t> GetUnlockNormalPlantIDList(bool filter) const;  // `filter`: only those that he may see
  bool CheckNormalPlantRedPoint() const;
  bool CheckHybridPlantRedPoint() const;
  bool CheckAllRed() const;
  bool CheckNormalPlantCanGetReward(int32_t plantId) const;

 private:
  const List<Entry>& Of(net::TuJianType type) const;

  std::array<List<Entry>, 4> m_entries;  // by type; the first is for none
};

class TuJianNetMgr : public DataCenterModule<TuJianNetMgr> {
 public:
  void Init() override;
  void SendRecvTuJianAward(int32_t id, net::TuJianType type);
};
