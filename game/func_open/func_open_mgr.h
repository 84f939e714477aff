// Which functions of the game are open for the player. The server alone decides; it tells all of them after the
// login and again whenever some open. None closes while the player stays.
//
//   if (!FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_SHOP, true)) return;
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "config/rows/function.h"
#include "core/singleton/logic_sys.h"
#include "engine/scene/node.h"

namespace net {
struct CSGuideFuncOpenedRes;
}

// What IFuncOpenLogic.OnFuncOpenDataChange carries.
struct FuncOpenTypeList : RefCounted {
  List<uint32_t> Data;
};

class FuncOpenMgr : public DataCenterModule<FuncOpenMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override;
  void ReqFuncOpenData();

  // With `showTips` the player reads why the function is closed.
  bool CheckFuncOpen(uint32_t funcType, bool showTips = false);
  bool CheckFuncOpen(ResDef::FuncType funcType, bool showTips = false) {
    return CheckFuncOpen(static_cast<uint32_t>(funcType), showTips);
  }
  // Whether the server has told anything since the login.
  bool IsInitFunc() const { return m_initOpenList; }

  // The entry buttons of functions: the picture of a function that opens flies to its button.
  void AddTransform(uint32_t funcType, Handle<Node> button) { m_curTransforms[funcType] = button; }
  void RemoveTransform(uint32_t funcType) { m_curTransforms.Remove(funcType); }
  Handle<Node> GetTransform(uint32_t funcType) const { return m_curTransforms.Get(funcType); }

 private:
  void CheckOpenList(const Ref<net::CSGuideFuncOpenedRes>& res);

  bool m_initOpenList = false;
  List<uint32_t> m_openFuncList;
  Dict<uint32_t, Handle<Node>> m_curTransforms;
};
