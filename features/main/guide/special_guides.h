// Four light guides on the main screen: while a button's red point is on, a hand taps there, until the player has
// tapped it once.
#pragma once

#include <vector>

#include "base/delegate.h"
#include "base/object.h"
#include "engine/scene/vectors.h"
#include "game/event/vq_event_dispatcher.h"

class Button;
class Node;

// The values are the numbers of the guides' groups in the tables.
enum class SpecGuideID : int32_t { None, ChapterBox = 105, TaskReward = 106, FreeSummon = 107, LvUpPlant = 108 };
constexpr SpecGuideID kSpecialGuides[] = {SpecGuideID::ChapterBox, SpecGuideID::TaskReward,
                                          SpecGuideID::FreeSummon, SpecGuideID::LvUpPlant};

class SpecialGuide {
 public:
  explicit SpecialGuide(SpecGuideID id);
  SpecialGuide(const SpecialGuide&) = delete;
  ~SpecialGuide();
  void Update();

 private:
  using FindTarget = Delegate<Handle<Node>()>;

  void OnButton(bool isRed, Delegate<Handle<Button>()> target);
  void OnRedPoint(bool isRed, FindTarget target);
  void OnClick();
  bool IsPassed() const;
  void TakeWindow();
  void LeaveWindow();
  void PlaceHand();

  SpecGuideID m_id;
  std::vector<EventLink> m_heard;
  FindTarget m_getTarget;
  bool m_canShowGuide = false;  // the button's red point is on
  bool m_isSeen = false;        // the button is there, and nothing covers the main screen
  bool m_isDone = false;        // the player has tapped the button
};
