// A player whose farm can be visited: what there is to do, and the way there.
#pragma once

#include "features/farm/visits/farm_visits_ui.h"
#include "ui/contact_row/contact_row.h"

namespace net {
struct CSFarmFriendPubData;
}

struct FarmPlayerRow : Bound<FarmPlayerRow, FarmPlayerRowView, ContactRow> {
  void OnUpdate() override;
  void ShowFriend(const Ref<ContactsData>& player);                    // a friend, who can be helped
  void ShowNeighbour(const Ref<net::CSFarmFriendPubData>& neighbour);  // who can be stolen from
  void OnClickVisitBtn();

 private:
  void ShowCrops();

  Ref<net::CSFarmFriendPubData> m_neighbour;  // none for friends
  uint32_t m_ripeTime = 0;                    // when the crop is ripe for which a thief waits; 0: he doesn't wait
};
