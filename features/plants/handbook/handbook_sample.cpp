#include "features/plants/handbook/handbook.h"
#include "game/event/ITuJianUI.h"
#include "game/event/game_event.h"
#include "program/window_samples.h"
#include "proto/handbook.h"

namespace {
bool Show(net::TuJianType type) {
  GameEvent::Get<ITuJianUI>().ShowTuJianUI(type);
  return static_cast<bool>(UISys::Mgr().GetWindow<TuJianMainUI>());
}
const WindowSample kSamples[] = {
    {"TuJianMainUI/plants", [](SamplePlayer&) { return Show(net::TuJianType::TUJIAN_TYPE_PLANT); }},
    {"TuJianMainUI/hybrids", [](SamplePlayer&) { return Show(net::TuJianType::TUJIAN_TYPE_HYBRID_PLANT); }},
    {"TuJianMainUI/battle",
     [](SamplePlayer&) {
       GameEvent::Get<ITuJianUI>().ShowBattleTuJianUI();
       return static_cast<bool>(UISys::Mgr().GetWindow<TuJianMainUI>());
     }},
};
}  // namespace
