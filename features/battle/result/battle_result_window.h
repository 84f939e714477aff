// How a battle ended: the page of its mode, and what the player may do before he leaves.
#pragma once

#include "features/battle/result/battle_result_ui.h"
#include "ui/window/ui_sys.h"

namespace net {
struct CSNotifyFinChapter;
struct CSRoleBaseShowData;
}  // namespace net
namespace ResDef {
enum class AdType : int32_t;
struct ChapterConfig;
}  // namespace ResDef
class ResultPage;

struct BattleResultUI : Bound<BattleResultUI, BattleResultUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool IsFixedUI() override { return true; }  // the advert for double rewards would be gone
  bool PopsIn() override { return false; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;  // shows the result of the last battle

  // `isBattle`: the chapter was fought, not swept.
  void InitFrame(const Ref<net::CSNotifyFinChapter>& finData, bool isBattle);
  // The player goes somewhere else than the main screen (a jump's id).
  void OnLeaveBattleJump(int32_t jumpId) { LeaveBattle(jumpId); }
  // The player whom the like button likes; none hides the button.
  void InitGiveLikeData(const Ref<net::CSRoleBaseShowData>& showData);

  void OnClickAddRewardBtn();
  void OnClickBGCloseBtn() { LeaveBattle(0); }
  void OnClickDataBtn();
  void OnClickShareRewardBtn();
  void OnClickGiveLikeBtn();

 private:
  void ShowPage();
  void RefreshAdBtnState();
  void ShowShareAward();
  void OnShared(uint32_t activityId, const std::string& error);
  void OnUpdateShareData();
  void LeaveBattle(int32_t jumpId);
  void OnWatchNotify(ResDef::AdType adType);
  void OnGiveLikeRes(int32_t likeCnt);

  Ptr<const ResDef::ChapterConfig> m_chapterCfg;
  Ref<net::CSNotifyFinChapter> m_finData;
  Handle<ResultPage> m_page;
  JustSeen m_areRewardsNew{0.6};
  JustSeen m_mayRewardsCome{2};
  bool m_isBattle = false;
  bool m_isWatchAd = false;
  bool m_isGetSharedAward = false;  // asked for
  Ref<net::CSRoleBaseShowData> m_roleBaseShowData;
};

class BattleResultController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowBattleResultUI(Ref<net::CSNotifyFinChapter> result, bool isBattle);
};

void InGame_battle_result();
