// Where a team mate has fallen, for as long as he may still come back.
#pragma once

#include "battle/player/battle_player.h"
#include "features/battle/bars/battle_bars_ui.h"
#include "features/battle/bars/over_actor.h"
#include "game/player/features.h"

struct TeamPlayerStateItemUI : OverActor<TeamPlayerStateItemUI, TeamPlayerStateItemUIView> {
  bool IsDie() const { return !m_gameActor; }  // free for another one
  void InitData(GameActor& actor) { m_gameActor = &actor; }
  void Refresh() {
    // A player who has left the team, or fights a duel, isn't waited for.
    const bool waits =
        m_gameActor && m_gameActor->Entity().OwnPlayer->IsWaitingRevive() && Features().TeamChapter() != 0;
    Show(waits);
    if (!waits) return;
    constexpr float kAboveFeet = 0.6f;
    const Vec3 place = m_gameActor->DisplayRoot().WorldPosition() + Vec3(0, 0, kAboveFeet);
    m_go->SetWorldPosition(UISys::Instance().ConvertToUISpace(place));
  }
};
