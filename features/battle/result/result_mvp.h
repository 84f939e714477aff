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

// Of the player who looks at it; 0 before the login.
uint64_t OwnRole();
// Of a player who isn't in the result: none.
Ref<net::CSFinChapterData> FindPlayer(const net::CSNotifyFinChapter& result, uint64_t roleId);

struct ResultMvp {
  Ptr<const ResDef::PlantConfig> plant;  // none: the hero, if there is one
  Ref<net::CSRoleBaseShowData> hero;
  int64_t damage = 0;
};
// The hero when they did the same. Nobody for a plant that no table knows.
ResultMvp FindMvp(const net::CSNotifyFinChapter& result, uint64_t roleId);
// Of a boss that was swept: whoever leads the plants that fight him.
ResultMvp FindSweptMvp(bool isOfAllServers, int64_t damage);
// In its size, so far to the right.
void ShowMvp(UIActorWidget& figure, const ResultMvp& mvp, float plantX, float heroX);

struct CommResultMvpNode : Bound<CommResultMvpNode, CommResultMvpNodeView, UIWindowWidget> {
  // The other player too, when he is asked for and there is one.
  void Init(const net::CSNotifyFinChapter& result, bool isShowOtherMvpModel);

 private:
  Handle<UIActorWidget> m_mvpSelfActorWidget;
  Handle<UIActorWidget> m_mvpOtherActorWidget;
};
