// Red dots that the server sets: they mark a button until the player acts.
#pragma once

#include "base/dict.h"
#include "core/singleton/logic_sys.h"
#include "proto/guide.h"

class RedNodeDataMgr : public DataCenterModule<RedNodeDataMgr> {
 public:
  void OnRoleLogout() override { m_redNodeDict.Clear(); }
  // Every notify brings the complete set.
  void UpdateNotifyRedNodeData(const Ref<net::CSNotifyRedNodeData>& data);
  bool HaveRedNode(net::RedNodeType nodeType) const { return m_redNodeDict.Contains(nodeType); }
  int32_t GetRedNodeParam(net::RedNodeType nodeType) const { return m_redNodeDict.Get(nodeType); }

 private:
  Dict<net::RedNodeType, int32_t> m_redNodeDict;
};

class RedNodeNetMgr : public DataCenterModule<RedNodeNetMgr> {
 public:
  void Init() override;
  // The dot goes when the server says so.
  void ClearRedNodeReq(net::RedNodeType nodeType);
};
