// Somebody who walks over a farm: its figure acts as the way leads it, towards the viewer or away from him, and
// looks to the side to which it goes. Places are those of the node in which it stands. It rests while it isn't
// seen.
#pragma once

#include <span>

#include "base/list.h"
#include "config/rows/home_farm.h"
#include "ui/model/ui_spine_widget.h"

class FarmWalker : public UIWindowWidget {
 public:
  // Shows the figure of that path (farm_figure.h) below `place`, in place of another one; empty: none. The figure
  // that is shown already goes on.
  void Wear(std::string_view path, Handle<Node> place);
  Handle<UISpineWidget> Figure() const { return m_figure; }
  void Act(std::string_view clip);  // again and again

  // Walks straight to the place. There the figure stands, or does what `onEnd` says.
  void GoTo(Vec3 place, float speed, Delegate<void(bool facesUs)> onEnd = {});
  // Begins at the first station, and goes back and forth between them. Stations without a StayTime are left out,
  // but for the first one.
  void Wander(std::span<const ResDef::HomeNPCActionData> stations, float speed);
  void SetPace(float speed) { m_pace = speed; }  // at which it moves its legs as it was drawn
  void GoOn();                                   // to the station to which it was on its way
  void Stand(bool facesUs);
  void Stop();  // where it is; nothing follows
  bool IsGoing() const { return m_isGoing; }

  void OnUpdate() override;

 private:
  void Stay(bool facesUs);
  void GoToNext();
  void Arrive();
  float StayOf(int32_t station) const { return static_cast<float>(m_stations[station].StayTime); }

  Handle<UISpineWidget> m_figure;
  List<ResDef::HomeNPCActionData> m_stations;
  int32_t m_station = 0;
  float m_pace = 0;

  bool m_isGoing = false;
  bool m_isWandering = false;
  bool m_facesUs = true;
  Vec3 m_goal;
  float m_speed = 0;
  Delegate<void(bool)> m_onEnd;
  float m_stay = 0;  // seconds until it goes on; 0: it doesn't
};
