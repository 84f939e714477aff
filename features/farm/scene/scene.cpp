/*
 * Keeps the widgets of one farm in m_things, sorted by decoration type, and decides which of them
 * are seen. ShowFarm sets m_owner before anything is drawn, and the calls after it read
 * decorations, guests and figures for that owner. ShowAll and ShowChoice collect ids by type and
 * hand them to ShowOnly, which finds or makes the widgets through Put and then hides the rest.
 * Guests follow the waiting random events instead. OnCreate must have run first, since the figures
 * are used without a check.
 */
#include "features/farm/scene/scene.h"

#include <algorithm>

#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "engine/ui/canvas.h"
#include "features/farm/scene/beings.h"
#include "features/farm/scene/land_widget.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/friends/friend_mgr.h"
#include "game/tables/home_config_mgr.h"

namespace {
constexpr int32_t kGuests = ToInt(HomeDecorationTypeDefine::RandomEvent);

bool IsOnlyOne(int32_t type) {
  const auto& types = HomeTables().GetAllDecorationTypeConfigList();
  return std::any_of(types.begin(), types.end(),
                     [&](const auto& row) { return row->Type == type && row->IsOnlyOne == 1; });
}
}  // namespace

void FarmScene::RegisterEvent() {
  using E = IHomeUI_Event;
  AddUIEvent<&FarmScene::OnTry>(E::OnClickHomeDecorationItem);
  AddUIEvent<&FarmScene::LowerScene>(E::OnClickEmptyHomeDecorationItem);
  AddUIEvent<&FarmScene::OnReset>(E::ForceResetHomeDecoration);
  AddUIEvent<&FarmScene::ShowChoice>(E::RefreshHomeThemeWidget);
  AddUIEvent<&FarmScene::LowerScene>(E::OnSaveHomeDecoration);
  AddUIEvent<&FarmScene::LowerScene>(E::OnDecorationUIClose);
  RefreshOn<&FarmScene::ShowPeople>(E::OnHomeFarmDataChange, E::OnSelfArrestedDataChange, E::OnStealCropEnd);
  AddUIEvent<&FarmScene::OnFarm>(E::OnHomeFarmFriendDataChange);
}

// All figures are made at the beginning, so that each work finds the figure that plays it; without one it ends at
// once.
void FarmScene::OnCreate() {
  m_canvasScene->SortingOrder = 0;
  m_prints = CreateWidgetByType<FootPrints>(m_tfFigures);
  m_prisoner = CreateWidgetByType<HomeRoleArrestedNPCWidget>(m_tfFigures, false);
  m_farmer = CreateWidgetByType<HomeRoleNPCWidget>(m_tfFigures);
  m_visitor = CreateWidgetByType<HomeRoleNPCVisitWidget>(m_tfFigures, false);
}

// Figures don't change places while one of them works.
void FarmScene::ShowPeople() {
  if (HomeLands().IsRoleAnimPlaying()) return RefreshSoon<&FarmScene::ShowPeople>();
  RefreshFigures();
  ShowGuests();
}

void FarmScene::ShowFarm(uint64_t owner) {
  m_owner = owner;
  m_prints->Clear();
  ShowAll();
  ShowGuests();
  RefreshFigures();
}

// The farmer is there at home unless he is arrested, and on a friend's farm; on a stranger's he is
// missing. Visitor and prisoner stay as they are while a work plays, and this is tested here again
// because ShowFarm comes without the check that ShowPeople makes.
void FarmScene::RefreshFigures() {
  const bool isHome = m_owner == 0, isFriend = !isHome && FriendMgr::Instance().IsFriend(m_owner);
  if (!HomeLands().IsRoleAnimPlaying()) {
    const auto enter = isHome     ? HomeEnterPlayerFarmType::None
                       : isFriend ? HomeEnterPlayerFarmType::Assist
                                  : HomeEnterPlayerFarmType::Steal;
    m_visitor->InitWidget(m_owner, enter,
                          Delegate<void(Vec3)>::Fn(this, [this](Vec3 place) { m_prints->Show(place); }));
    m_prisoner->InitWidget(m_owner);
  }
  const bool isFarmerThere = isFriend || (isHome && !HomeData().IsSelfArrested());
  if (isFarmerThere) m_farmer->InitWidget(m_owner);
  if (isFarmerThere != m_farmer->Visible()) m_farmer->Show(isFarmerThere);
}

void FarmScene::OnPageVisible() {
  m_farmer->Dress();
  for (const auto& [type, things] : m_things) {
    for (const Thing& thing : things) thing->OnHomePageVisible();
  }
}
void FarmScene::OnPageHide() {
  for (const auto& [type, things] : m_things) {
    for (const Thing& thing : things) thing->OnHomePageHide();
  }
}

Handle<Node> FarmScene::FirstLand() const {
  const std::vector<Thing>* lands = m_things.Find(ToInt(HomeDecorationTypeDefine::Land));
  if (!lands || lands->empty()) return nullptr;
  const auto* widget = dynamic_cast<const HomeDecorationLandWidget*>(lands->front().Get());
  return widget && widget->GetFirstLandItem() ? widget->GetFirstLandItem()->m_go : nullptr;
}

// --- Decorations

// Decorations that stay aren't hidden in between: animals walk on, and sounds go on without a break.
void FarmScene::ShowOnly(const Dict<int32_t, List<int32_t>>& decorations) {
  // Everything that is wanted is put up before the rest is hidden. Put gives null for an id
  // without a row, and such an entry matches no stored widget.
  std::vector<Thing> shown;
  for (const auto& [type, ids] : decorations) {
    for (int32_t id : ids) shown.push_back(Put(type, id));
  }
  for (const auto& [type, things] : m_things) {
    for (const Thing& thing : things) {
      if (type != kGuests && std::ranges::find(shown, thing) == shown.end()) thing->Show(false);
    }
  }
}

// A type of which there is only one has a single widget that changes its decoration; other types
// get one widget for each id. Say ids 5 and 6 are shown in turn: an only-one type ends with one
// widget that shows 6, another type with two, of which ShowOnly hides the first.
FarmScene::Thing FarmScene::Put(int32_t type, int32_t decorationID) {
  const auto row = decorationID == 0 ? nullptr : HomeTables().GetDecorationConfig(decorationID);
  if (!row) return nullptr;
  std::vector<Thing>& things = m_things[type];
  const auto same = std::find_if(things.begin(), things.end(), [&](const Thing& each) {
    return IsOnlyOne(type) || each->DecorationID() == decorationID;
  });
  Thing thing = same != things.end() ? *same : MakeDecoration(*this, m_tfDecorationRoot, row);
  if (!thing) return nullptr;
  if (same == things.end()) things.push_back(thing);
  thing->InitWidget(decorationID, m_owner);
  return thing;
}

void FarmScene::ShowAll() {
  Dict<int32_t, List<int32_t>> used;
  for (const auto& type : HomeTables().GetAllDecorationTypeConfigList()) {
    if (type->Type == kGuests) continue;
    used[type->Type] = m_owner == 0 ? HomeData().GetTypeUsingDecorationIDList(type->Type)
                                    : HomeData().GetFriendTypeUsingDecorationID(type->Type, m_owner);
  }
  ShowOnly(used);
}

void FarmScene::ShowChoice() {
  Dict<int32_t, List<int32_t>> chosen = HomeData().CacheSelectedDecorationDic();
  // The statue and the dog can't be chosen.
  for (const auto& type : HomeTables().GetAllDecorationTypeConfigList()) {
    // Types that have a parent type keep what the cache says. Those with ParentType 0 are set to
    // what is in use, so that ShowOnly doesn't hide them.
    if (type->ParentType != 0 || type->Type == kGuests) continue;
    chosen[type->Type] = HomeData().GetTypeUsingDecorationIDList(type->Type);
  }
  ShowOnly(chosen);
}

// The player tries a decoration. There may be several animals: a second tap takes one away again.
void FarmScene::OnTry(int32_t type, Row row) {
  if (row) LiftScene(row->PreviewOffSetY);
  std::vector<Thing>& things = m_things[type];
  const int32_t id = row ? row->ID : 0;
  // For a type that may stand several times, a visible widget with the same id turns this tap into
  // a removal: it is hidden and Put isn't called. Without a row the id is 0, so the whole type is
  // hidden and Put gives up at once. An only-one type skips the test and is simply set to the new
  // id.
  const bool isThere = !IsOnlyOne(type) && std::any_of(things.begin(), things.end(), [&](const Thing& each) {
    return each->Visible() && each->DecorationID() == id;
  });
  for (const Thing& thing : things) {
    if (id == 0 || (isThere && thing->DecorationID() == id)) thing->Show(false);
  }
  if (!isThere) Put(type, id);
}
void FarmScene::OnReset() {
  HomeData().ResetDecorationDic();
  ShowAll();
  LowerScene();
}
// The height is absolute and not added to the last one, so trying several decorations in a row
// doesn't push the scene further up, and 0 brings it back.
void FarmScene::LiftScene(float by) { m_go->SetPosition({0, by, 0}); }

// --- Guests, at home only

void FarmScene::ShowGuests() {
  // On other farms the list is empty, so the next step removes the guests.
  const List<int32_t> waiting = m_owner == 0 ? HomeData().CurHasRandomEventList() : List<int32_t>();
  std::vector<Thing>& guests = m_things[kGuests];
  std::erase_if(guests, [&](const Thing& each) {
    const auto event = static_cast<FarmGuest*>(each.Get())->CurRandEventConfig;
    const bool hasLeft = !event || !waiting.Contains(event->EventID);
    if (hasLeft) each->Destroy();
    return hasLeft;
  });
  for (int32_t id : waiting) {
    const auto event = HomeTables().GetHomeRandEventConfig(id);
    const bool isThere = std::any_of(guests.begin(), guests.end(), [&](const Thing& each) {
      return static_cast<FarmGuest*>(each.Get())->CurRandEventConfig == event;
    });
    if (!event || isThere) continue;
    HomeData().TryAddNewDecorationDataInDic(kGuests, event->DecorationID);  // so he may walk about
    const Thing guest = Put(kGuests, event->DecorationID);
    // The event is noted after Put, and both checks above go by it: a guest without an event would
    // be destroyed at the next call.
    if (auto* made = dynamic_cast<FarmGuest*>(guest.Get())) made->CurRandEventConfig = event;
  }
}
