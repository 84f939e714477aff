#include "game/func_open/func_open_mgr.h"

#include "core/service/upcalls.h"
#include "core/singleton/game_parts.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_data_mgr.h"
#include "game/net/entries.h"
#include "game/net/owed_answers.h"
#include "game/player/actor_helper.h"
#include "game/text/tips.h"
#include "proto/guide.h"

namespace {
Ref<FuncOpenTypeList> InList(const List<uint32_t>& types) {
  auto list = MakeRef<FuncOpenTypeList>();
  list->Data = types;
  return list;
}
}  // namespace

void FuncOpenMgr::Init() { RegCmdHandle<&FuncOpenMgr::CheckOpenList>(this); }

void FuncOpenMgr::OnRoleLogout() {
  m_openFuncList.clear();
  m_initOpenList = false;
  m_curTransforms.Clear();
}

void FuncOpenMgr::ReqFuncOpenData() {
  AskUntilAnswered<net::CSGuideFuncOpenedRes>(Request<net::CSGuideFuncOpenedReq>());
}

bool FuncOpenMgr::CheckFuncOpen(uint32_t funcType, bool showTips) {
  bool isOpen = m_openFuncList.Contains(funcType);
  if (isOpen || !showTips) return isOpen;
  std::string text = FuncOpenDataMgr::Instance().GetNotOpenTipsDesc(funcType);
  if (!text.empty()) ShowTip(text);
  return false;
}

void FuncOpenMgr::CheckOpenList(const Ref<net::CSGuideFuncOpenedRes>& res) {
  List<uint32_t> opened;
  for (uint32_t type : Entries(res->FuncOpenedList, res->FuncOpenedCnt)) {
    if (!m_openFuncList.Contains(type) && !opened.Contains(type)) opened.push_back(type);
  }
  m_openFuncList.insert(m_openFuncList.end(), opened.begin(), opened.end());

  // What is open at the login is no news.
  bool isNews = std::exchange(m_initOpenList, true);
  const IFuncOpenLogic& tell = GameEvent::Get<IFuncOpenLogic>();
  if (isNews) {
    for (uint32_t type : opened) {
      tell.OnFuncOpen(static_cast<ResDef::FuncType>(type));
      if (type == static_cast<uint32_t>(ResDef::FuncType::FUNC_TYPE_LEAGUE)) tell.OnLeagueSystemOpen();
    }
  }
  tell.OnFuncOpenDataChange(InList(opened));
}

void InGame_func_open() { AddModule<FuncOpenMgr, FuncOpenNetMgr, FuncOpenDataMgr>(); }
