#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "program/window_samples.h"
#include "proto/chat.h"

static const WindowSample kNews("GameWorldTip", [](SamplePlayer&) {
  auto message = MakeRef<net::CSBroadcastNotifyRes>();
  message->Msg = "玩家 Clover 获得了传说植物！The spring festival begins tomorrow.";
  GameEvent::Get<ICommUI>().ShowGameWorldTip(message);
  return true;
});
