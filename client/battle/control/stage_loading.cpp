#include "client/battle/control/stage_loading.h"

#include <utility>

#include "core/routine/coroutine_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"

void StageLoading::Begin(Routine routine) {
  Halt();
  m_routine = CoroutineMgr::Instance().StartGlobalCoroutine("CortStartLevel", std::move(routine));
}

void StageLoading::Cover() {
  m_hasWindow = m_isOpening = true;
  GameEvent::Get<ICommUI>().ShowLoadingUI(Delegate<void()>::Of<&StageLoading::OnCovered>(this));
}

// A window that is still opening closes only now.
void StageLoading::OnCovered() {
  m_isOpening = false;
  if (!m_hasWindow) GameEvent::Get<ICommUI>().OnLoadFinish();
}

void StageLoading::End() {
  Halt();
  if (std::exchange(m_hasWindow, false)) GameEvent::Get<ICommUI>().OnLoadFinish();
}

void StageLoading::Halt() { StopRoutine(m_routine); }
