#include "game/gm/client_gm.h"

#include "base/text.h"
#include "core/log/vq_logger.h"
#include "core/package/developer.h"
#include "game/gm/save_gm.h"
#include "game/text/tips.h"

void ClientGm::RegGmCmd(std::string_view cmd, HandleGM handle) {
  if (!m_dictCmd.Add(std::string(cmd), std::move(handle))) VqLogger::Error("repeat cmd: {0}", cmd);
}

void ClientGm::RegGmCmd(std::string_view cmd, void (*handle)(const Words&)) {
  RegGmCmd(cmd, HandleGM::Fn(this, handle));
}

void ClientGm::HandleClientGM(const std::string& line) {
  std::string cmd;
  Words words;
  for (std::string_view piece : Split(Trim(line), ' ')) {
    if (cmd.empty()) {
      cmd = piece;
    } else if (!Trim(piece).empty()) {
      words.push_back(std::string(Trim(piece)));
    }
  }
  if (cmd.empty()) {
    if (Developer::IsOn) ShowTip("split list count: 0");
    return;
  }
  VqLogger::Error("ClientGM:{0} param count: {1}", Trim(line), words.Count());
  if (Developer::IsOn) m_dictCmd.Get(cmd)(words);
}

void ClientGm::AddCommend(const std::string& commend) { m_commendList.insert(m_commendList.begin(), commend); }

template <class T>
static bool Recall(const List<T>& history, int32_t index, T& entry) {
  bool isThere = index >= 0 && index < history.Count();
  entry = isThere || (index > 0 && !history.empty()) ? history[static_cast<size_t>(isThere ? index : 0)] : T();
  return isThere;
}

bool ClientGm::GetCommendByIndex(int32_t index, std::string& commend) const {
  return Recall(m_commendList, index, commend);
}

void ClientGm::AddCommendCfg(const Ref<SaveGm>& commendcfg) {
  const ResDef::GMCommandConfig& added = commendcfg->saveCfg;
  for (const Ref<SaveGm>& each : m_commendCfgList) {
    if (each->saveCfg.GmOrder != added.GmOrder || each->saveCfg.ExecutePerLevel != 1) continue;
    each->saveCfg.ItemId = added.ItemId;
    return;
  }
  m_commendCfgList.insert(m_commendCfgList.begin(), commendcfg);
}

bool ClientGm::GetCommendCfgByIndex(int32_t index, Ref<SaveGm>& commend) const {
  return Recall(m_commendCfgList, index, commend);
}

void InGame_game_gm() { BaseClsTemplate<IGmUpcalls>::RegistImp(&ClientGm::Instance()); }
