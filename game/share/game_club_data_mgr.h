// The club that the game has inside a host app. What the player does there earns rewards here: the host hands it
// out enciphered, a web service reads it, and the game server tells what it was worth.
//
//   GameClubDataMgr::Instance().DownloadKZPGameClubData(true);   // may ask the player; the answer are new tasks
#pragma once

#include <functional>
#include <optional>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSKZPGameCircleTaskCfg;
struct CSKZPGameCircleTaskData;
struct CSNotifyKZPGameCircleCfg;
struct CSNotifyKZPGameCircleData;
struct CSRecvKZPGameCircleTaskAwardRes;
}  // namespace net

class GameClubDataMgr : public BaseLogicSys<GameClubDataMgr> {
 public:
  using Task = Ref<net::CSKZPGameCircleTaskCfg>;
  using Progress = Ref<net::CSKZPGameCircleTaskData>;

  void OnRoleLogout() override;

  // --- Tasks. One of them lasts for life and is shown by itself.
  Task GetLiftTask() const;  // none
  Task GetCfgTask() const;   // any of them, for its way into the club; none
  List<Task> GetGameClubTaskCfgSortLstNoLifeTask() const;
  Progress GetGameClubTaskDataById(uint32_t taskId) const { return m_progress.Get(taskId); }  // none
  bool IsReceived(const Task& task) const;
  bool CanClaim(const Task& task) const;
  bool CheckHaveTaskIsComplete() const;
  bool CheckHaveLifeTaskRedPoint() const;

  // --- What the host can do. Its versions are compared as texts, as it does itself.
  static bool CheckPrivacyVersion();  // it has an agreement on the player's data
  static bool CheckKZPSDKVersion();   // it has clubs
  static void DoWXOpenPage(const std::string& openLink);
  static void ShareScreen(const std::string& errorTip);  // in its game center

  // --- Whether the player lets the game see what he does in the club
  bool AuthorizeState() const { return m_authorizeState; }
  enum class Refusal { Setting = 0, Agreement = 2 };
  // Asks him. A yes becomes known by the next download.
  void Authorize(std::function<void(Refusal)> onRefused);
  void DownloadKZPGameClubData(bool doAuthorize);

 private:
  friend class GameClubNetMgr;
  struct Kinds {
    List<int32_t> Types;
    List<std::string> SubKeys;
  };
  void NotifyKZPGameClubCfg(const Ref<net::CSNotifyKZPGameCircleCfg>& notify);
  void NotifyKZPGameClubData(const Ref<net::CSNotifyKZPGameCircleData>& notify);
  void AskForScope(std::function<void(Refusal)> onRefused);
  // 1: he allows it, 0: he has refused before, -1: nobody has asked, 2: he refuses now.
  void GetAuthorizeSetting(bool doAuthorize, std::function<void(int32_t state)> then);
  void DoDownloadKZPGameClubData();
  void UploadKZPGameClubData(const std::string& encryptedData, const std::string& iv,
                             const std::string& signature);

  Dict<uint32_t, Task> m_tasks;
  Dict<uint32_t, Progress> m_progress;
  std::optional<Kinds> m_kinds;  // of what the server wants to know; none until it has told
  bool m_authorizeState = false;
};

class GameClubNetMgr : public DataCenterModule<GameClubNetMgr> {
 public:
  void Init() override;
  void WXGameClubTaskAwardReq(uint32_t taskId);

 private:
  void WXGameClubTaskAwardRes(const Ref<net::CSRecvKZPGameCircleTaskAwardRes>& reply);
};
