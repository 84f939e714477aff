// Stealing a crop: the thief runs to the land and takes his time, in which he can be called back; then the server
// is asked. Nobody sees him, or the dog finds him and fights with him.
#pragma once

#include <cstdint>

#include "base/object.h"
#include "base/ref.h"

class GameTimer;
enum class HomeFarmRoleNPCAnimType : int32_t;
namespace net {
struct CSFarmStealVegetableRes;
}
struct HomeDecorationLandWidget;

class Theft : public Object {
 public:
  explicit Theft(HomeDecorationLandWidget& lands);
  ~Theft() override;

  // The player sees another farm, or left the page. Once the server was asked, he still learns how the theft ends.
  void Forget(uint64_t newOwner);

 private:
  using Reply = Ref<net::CSFarmStealVegetableRes>;
  void OnStart(uint64_t role, int32_t landID);
  void OnArrived(HomeFarmRoleNPCAnimType kind);
  void Ask();
  void OnCancel();
  void OnReply(Reply reply, int32_t landID);
  void OnWaited();
  void ShowEnd(const Reply& reply);
  void Fight();
  void OnFightEnd();
  void End();
  void ShowBooty();
  void StopTimers();

  HomeDecorationLandWidget& m_lands;
  uint64_t m_role = 0;
  int32_t m_land = 0;  // the land on which he steals; 0: none
  bool m_isAsked = false;
  bool m_hasWaited = false;
  Reply m_reply;
  int32_t m_awaited = 0;          // the land that the thief has left before the server's answer came
  Reply m_fight;                  // the theft's outcome, when the thief fights with the dog
  Handle<GameTimer> m_askTimer;   // runs as long as the thief can be called back
  Handle<GameTimer> m_waitTimer;  // runs until the thief has the crop
  Handle<GameTimer> m_foundTimer;
};
