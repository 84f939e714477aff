// Who did the most for a player: his hero, or one of his plants.
#pragma once

#include "base/ref.h"
#include "config/rows/plant.h"
#include "features/battle/result/battle_result_ui.h"
#include "ui/model/ui_actor_widget.h"

namespace net {
struct CSFinChapterData;
struct CSNotifyFinChapter;
struct CSRoleBaseShowData;
}  // namespace net

// The role of the player who looks at the result; 0 before the login.
uint64_t OwnRole();
// None for a player who isn't in the result.
Ref<net::CSFinChapterData> FindPlayer(const net::CSNotifyFinChapter& result, uint64_t roleId);

struct ResultMvp {
  Ptr<const ResDef::PlantConfig> plant;  // none: the hero, if there is one
  Ref<net::CSRoleBaseShowData> hero;
  int64_t damage = 0;
};
// The one with the most damage; the hero when a plant did as much. Nobody for a plant that no table knows.
ResultMvp FindMvp(const net::CSNotifyFinChapter& result, uint64_t roleId);
// For a boss that was swept: the first plant of the line-up against bosses.
ResultMvp FindSweptMvp(bool isOfAllServers, int64_t damage);
// Shows the hero or plant in its own size, and `plantX` or `heroX` to the right.
void ShowMvp(UIActorWidget& figure, const ResultMvp& mvp, float plantX, float heroX);

struct CommResultMvpNode : Bound<CommResultMvpNode, CommResultMvpNodeView, UIWindowWidget> {
  // The other player too, when he is asked for and there is one.
  void Init(const net::CSNotifyFinChapter& result, bool isShowOtherMvpModel);

 private:
  Handle<UIActorWidget> m_mvpSelfActorWidget;
  Handle<UIActorWidget> m_mvpOtherActorWidget;
};
