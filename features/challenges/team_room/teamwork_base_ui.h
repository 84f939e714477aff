// The window of a room for two: who is there and ready, what each player can do, and what was said. The room for
// chapters (TeamworkUI) and that for waves (features/challenges/team_hell) derive from it, and show what is played
// there.
#pragma once

#include "features/challenges/team_room/battle_start_cost.h"
#include "features/challenges/team_room/team_room_ui.h"
#include "game/team/team_sys.h"
#include "ui/window/ui_window.h"

struct TeamworkBtnWidget;
struct TeamworkPlayerItem;

class TeamworkBaseUI : public Bound<TeamworkBaseUI, TeamworkBaseUIView, UIWindow> {
 public:
  // --- For each room to fill in

  virtual TeamPlayType OwnTeamPlayType() const = 0;
  virtual TeamChapterInfo OnGetCurrentTeamChapterInfo() = 0;
  virtual int32_t FightPlan() const = 0;  // a FIGHT_PLAN_TYPE
  // Called after each change of the room.
  virtual void OnRefreshUI() = 0;
  // What a battle costs; each of them may be for the captain alone.
  virtual List<Ref<IBattleStartCostParam>> GetBattleStartCostParams() = 0;
  // The last question before the battle: it tells what is missing.
  virtual bool CheckCostParamMeet() { return true; }
  // Why the player may not invite or recruit anybody; empty: he may.
  virtual std::string WhyNoInvite() const { return {}; }

  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  virtual void OnClickRulesBtn() = 0;

  // --- What the player does in the room

  void StartChallenge();
  void Prepare();  // the player is ready, or isn't any more
  void LeaveRoom();
  void DisbandRoom();
  void ChangePlan();
  // A question whose second button says yes.
  static void Ask(int32_t text, Delegate<void()> onYes);

 protected:
  void RefreshUI();
  void RefreshCosts();
  const std::vector<Handle<TeamworkPlayerItem>>& Players() const { return m_players; }

 private:
  void OnEnterRoom(TeamPlayType playType);
  void KeepOwnChapter();
  void LeaveAndClose();

  std::vector<Handle<TeamworkPlayerItem>> m_players;
  Handle<TeamworkBtnWidget> m_buttons;
};
