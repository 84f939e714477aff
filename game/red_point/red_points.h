// Red points tell that something is new or can be taken. Each function of the game has a place for one; features
// add the rules that light it:
//
//   AddRedPoint(FuncType::FUNC_TYPE_MAIL, &MailDataMgr::HasUnReadOrUnGetMail, IMailUI_Event::UpdateMail);
//
// and windows only say where it is seen: ShowRedPoint(m_tfRedPoint, FuncType::FUNC_TYPE_MAIL).
//
// Events come in bursts, so they only mark a place. Its rules are asked once, before the frame is drawn, and only
// if a window shows it. The answer is kept and shared until the next event, login or logout; what is shown is
// asked each minute, too, for a new day raises no event. A rule may ask for other places, as a tab does for all
// that lies behind it: it is asked again after their events, too. What it asks before that needs events of its
// own.
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "config/rows/function.h"
#include "core/singleton/singleton.h"
#include "engine/scene/node.h"
#include "game/event/game_event.h"

class RedPoints : public Singleton<RedPoints> {
 public:
  using Place = ResDef::FuncType;
  using Rule = std::function<bool()>;
  RedPoints();

  void Add(Place place, Rule isRed) { m_points[place].Rules.push_back(std::move(isRed)); }
  template <class... A>
  void MarkAfter(EventId<void(A...)> event, Place place) {
    GameEvent::AddListener(event, Delegate<void(A...)>::Fn(this, [this, place](A...) { Mark(m_points[place]); }));
  }
  bool IsRed(Place place);
  void Show(Handle<Node> dot, Place place);

 private:
  struct Point {
    std::vector<Rule> Rules;
    std::vector<Handle<Node>> Dots;
    std::vector<Point*> Askers;  // places whose rules have asked for it
    bool IsRed = false;
    bool IsMarked = true;
  };
  void Mark(Point& point);
  void MarkAll();
  void Ask(Point& point);
  void BeforeDraw();

  std::map<Place, Point> m_points;
  Point* m_asking = nullptr;  // whose rules are being asked
  bool m_hasMarked = false;
  double m_nextMinute = 0;
};

// The place is red when any of its rules holds.
template <class... E>
void AddRedPoint(ResDef::FuncType place, std::function<bool()> isRed, E... events) {
  RedPoints::Instance().Add(place, std::move(isRed));
  (RedPoints::Instance().MarkAfter(events, place), ...);
}
template <class M, class... E>
void AddRedPoint(ResDef::FuncType place, bool (M::*isRed)() const, E... events) {
  AddRedPoint(place, std::function<bool()>([isRed] { return (M::Instance().*isRed)(); }), events...);
}

inline bool IsRed(ResDef::FuncType place) { return RedPoints::Instance().IsRed(place); }

// From now on the node is shown and hidden as the place is red.
inline void ShowRedPoint(Handle<Node> dot, ResDef::FuncType place) { RedPoints::Instance().Show(dot, place); }
