// The start-up, from the first picture to the main scene: it prepares the folder of bundles, asks the update
// server, installs an update, and opens the bundles. What goes wrong is told to the player, who may try again.
#pragma once

#include "base/routine.h"
#include "client/startup/release_confirm_behaviour.h"
#include "client/startup/startup_report.h"
#include "game/update/asset_ver_info.h"
#include "game/update/startup_ui.h"
#include "game/update/update_turn.h"

class Slider;
class Text;

class ZAdozStartup : public UiPart, public StartupUI {
 public:
  // On the root of the start screen, which stays until DestroyStartupGo.
  static void RunByHybrid(Node& root);
  // The first window of the game is there.
  static void DestroyStartupGo();
  // It couldn't go on, and the player hasn't got further since.
  static bool HasFailed() { return m_hasFailed; }

  // 1572864 bytes are "1.500M".
  static std::string GetDataSize(int64_t size);
  // With the unit that fits, as speeds are read.
  static std::string GetDownDataSize(int64_t size);

  void Start() override;
  void Update() override;

  void ShowText(const std::string& title) override;
  void SetProgress(int64_t curValue, int64_t maxValue) override;
  void ShowProgressBar(bool show) override;
  void BeginDownload() override;
  void ShowDownInfo(int64_t downSize, int64_t totalSize, int64_t newBytes, bool init) override;
  void EndDownload() override;

 private:
  void BindParts();
  void RetryUpdate();
  Routine AwaitTurn();
  Routine GameStartup();
  void HandleAnswer(const Ref<AssetVerInfo>& answer);
  // What of the installed files a newer version changes.
  Routine FindUpdate(std::string assetUrl);
  Routine CompareContent(Ref<AssetVerInfo> answer);
  Routine CrtUpdateFromGrayUpdate(Ref<AssetVerInfo> verInfo);
  void AskForProgram(const Ref<AssetVerInfo>& answer);
  void FetchProgram(const Ref<AssetVerInfo>& answer);
  void OnUpdateConfirmOK();
  Routine ContinueDownloadAb(Ref<AssetVerInfo> svrVerInfo);
  void ShowFailedUpdate();
  void ReportDownload(const AssetVerInfo& svrVerInfo, double seconds) const;

  // enter_game.cpp
  void StartEnterGameScene();
  Routine DelayLoadScene();
  void OnSceneProgress(float progress);
  void OnSceneLoaded(const Stopwatch& loading, const Stopwatch& entering);
  Routine ExpectFirstWindow();
  void FailToEnter(const std::string& missing);

  void Run(std::string_view name, Routine routine) { StartRoutine(this, name, std::move(routine)); }
  // With an error in it; the player can only confirm, and leaves unless told otherwise.
  void ShowFailure(uint32_t textId, const std::string& error, Delegate<void()> confirm = {});
  // Above the bar: he has nothing to confirm or to try again.
  void Stop(const std::string& text);
  void NoteFailure(const std::string& text);
  void ShowDownLine();
  void FitScreen();
  void ShowVersion();
  void StartTickTitle(uint32_t textId);
  void StopTickTitle() { m_tickPrefix.clear(); }

  static inline Handle<Node> m_startupGoRoot;
  static inline bool m_hasFailed = false;

  Handle<Text> m_title;
  Handle<Slider> m_process;
  Handle<Text> m_labelVersion;
  Handle<ReleaseConfirmBehaviour> m_confirmUI;
  Handle<ReleaseConfirmBehaviour> m_confirmUIIos;

  // Until the first window of the game is there, or the player has to do something.
  UpdateTurn m_turn;

  std::string m_tickPrefix;  // given: the line under which dots come and go
  double m_tickSince = 0;

  struct DownloadState {
    double Begin = 0;  // 0: none runs
    double Redraw = 0;
    int64_t Arrived = 0;  // since the begin
    int64_t Size = 0;
    int64_t Total = 0;
  };
  DownloadState m_download;
  DownloadState m_lastDownload;
  double m_lastDownloadSeconds = 0;
};
