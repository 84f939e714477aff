// Asks the update server what to do with this installation.
#pragma once

#include "base/routine.h"
#include "core/singleton/singleton.h"
#include "game/update/asset_ver_info.h"

class StartupUI;

class AssetUpdater : public BSingleton<AssetUpdater> {
 public:
  // Afterwards there is an answer, or AssetVersionMgr says what went wrong.
  Routine CheckUpdate(bool repairClient, StartupUI& startUI);
  const Ref<AssetVerInfo>& svrVerInfo() const { return m_svrVerInfo; }

 private:
  void ReadAnswer(const std::string& text, bool isGray);
  Ref<AssetVerInfo> m_svrVerInfo;
};
