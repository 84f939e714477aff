// What celebrations and co-branded events have in common: a scene whose entries lead to their activities, and a
// window with a page for each of them. The server says how both look; a Celebration says where the server does
// that, and what an entry opens.
#pragma once

#include <optional>
#include <span>
#include <string>

#include "base/list.h"
#include "engine/scene/vectors.h"
#include "game/event/event_id.h"
#include "ui/tabs/activity_tabs.h"

// The pages by which IWelfareUI.ShowCelebrationSubUI and ICobrandActUI.ShowCobrandSubUI name them.
enum class CelebrationSubPageType : int32_t { SevenDayLogin, LeiChong, ZhanLing, TurntableExchange };
enum class CobrandSubPageType : int32_t { SevenDayLogin, LeiChong, ZhanLing, TurntableExchange, TurnTableCash };

struct CelebrationTheme {
  uint32_t Kind = 0;
  std::string Name{}, Icon{}, Background{}, TimeBox{};
  uint32_t Effect = 0;  // over the whole scene; 0: none
  // The colours of the title, and of the time that is left. Empty ones are as the layout has them.
  std::string Color{}, Shadow{}, Outline{}, Top{}, Bottom{}, TimeColor{};
  std::optional<ResDef::ActivityType> EndsWith{};  // with this one it ends; none: it has ended
  int32_t Rules = 0;                               // the text; 0: none
};

// A button of the scene.
struct CelebrationEntry {
  ResDef::ActivityType Activity{};
  uint32_t Kind = 0;
  std::string Name{}, NameColor{}, NameOutline{}, Stand{}, Icon{};
  float NameSize = 0;
  Vec2 Place, NamePlace, IconPlace;
  float NameTurn = 0, StandTurn = 0, IconTurn = 0;  // degrees
  ResDef::FuncType RedPoint{};                      // none for 0
};

struct Celebration {
  std::optional<CelebrationTheme> (*Theme)();  // none: nothing is on
  List<CelebrationEntry> (*Entries)();
  void (*Open)(const CelebrationEntry& entry);
  std::span<const ActivityTab> Tabs;
  const EventId<void()>* Changed;  // the server has told another theme or other entries
};
extern const Celebration kCelebration, kCobrandEvent;
constexpr int32_t kNothingOn = 20010158;  // what the player reads then

// The server may name the pages of a celebration; else they are named after their functions.
std::string PageName(const ActivityTab& tab);
