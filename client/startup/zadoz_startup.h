// The start-up, from the first picture to the main scene: it prepares the folder of bundles, asks the update
// server, installs updates, and opens the bundles. When something fails, the player is told, and may try again.
#pragma once

#include "base/folder_turn.h"
#include "base/routine.h"
#include "client/startup/release_confirm_behaviour.h"
#include "client/startup/startup_report.h"
#include "game/update/asset_ver_info.h"
#include "game/update/startup_ui.h"

class Slider;
class Text;

class ZAdozStartup : public UiPart, public StartupUI {
 public:
  // Starts it on the root of the start screen, which stays until DestroyStartupGo.
  static void RunByHybrid(Node& root);
  // Call it when the first window of the game is open.
  static void DestroyStartupGo();
  // Whether the start-up couldn't go on, and the player hasn't got further since.
  static bool HasFailed() { return m_hasFailed; }

  // A size as text: 1572864 bytes are "1.500M".
  static std::string GetDataSize(int64_t size);
  // A size as text with the unit that fits, for speeds.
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
  Routine AwaitReopening(std::string message);
  // Compares the installed files with those of a newer version.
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
  // Shows a failure with its error. The player can only confirm it, and leaves the game unless `confirm` is set.
  void ShowFailure(uint32_t textId, const std::string& error, Delegate<void()> confirm = {});
  // Shows a text above the bar, where the player has nothing to confirm or to try again.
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

  // To prepare and update the folders of bundles and downloads: until the first window of the game is there, or
  // the player has to do something.
  FolderTurn m_turn;

  std::string m_tickPrefix;  // if set: the line behind which dots come and go
  double m_tickSince = 0;

  struct DownloadState {
    double Begin = 0;  // 0: no download runs
    double Redraw = 0;
    int64_t Arrived = 0;  // bytes since Begin
    int64_t Size = 0;
    int64_t Total = 0;
  };
  DownloadState m_download;
  DownloadState m_lastDownload;
  double m_lastDownloadSeconds = 0;
};
