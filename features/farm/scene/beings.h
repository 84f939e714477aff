// All that live on a farm beside the farmer: animals that walk about, guests who want something, and the dog.
#pragma once

#include "features/farm/scene/thing.h"
#include "ui/farm/farm_walker.h"
#include "ui/farm/home_red_point_item.h"

namespace ResDef {
struct HomeRandEventConfig;
enum class FuncType : int32_t;
}  // namespace ResDef

// An animal, guest or dog. On other farms, and while the player only tries it in the editor, it stands still.
class FarmBeing : public HomeDecorationWidgetBase {
 protected:
  void Live(Handle<Node> place, std::string_view figure);  // walks about, as the tables say
  Handle<Node> EffectPlace() override { return m_walker && m_walker->Figure() ? m_walker->m_go : m_go; }
  bool IsPutUp() const;  // on the player's own farm, where he has saved it
  Handle<FarmWalker> m_walker;
  bool m_wasPutUp = false;  // when it was shown last
};

struct FarmAnimal : Bound<FarmAnimal, FarmAnimalView, FarmBeing> {
  void BindMemberProperty() override { m_name = CreateWidget<FarmName>(m_itemName); }
  void OnUpdate() override;

 protected:
  void RefreshWidget() override;
  bool HasNews() const override { return m_wasPutUp != IsPutUp(); }
};

struct FarmGuest : Bound<FarmGuest, FarmGuestView, FarmBeing> {
  void BindMemberProperty() override { m_name = CreateWidget<FarmName>(m_itemName); }
  void OnClickGuestBtn();
  Ptr<const ResDef::HomeRandEventConfig> CurRandEventConfig;

 protected:
  void RefreshWidget() override;

 private:
  void OnBubble(Handle<HomeRedPointItem>) { OnClickGuestBtn(); }
  Handle<HomeRedPointItem> m_bubble;
};

struct FarmDog : Bound<FarmDog, FarmDogView, FarmBeing> {
  void RegisterEvent() override;
  void OnClickDogBtn();
  void OnClickHungryBtn() { OnClickDogBtn(); }

 protected:
  void RefreshWidget() override;

 private:
  void OnData() {
    if (IsOwn()) RefreshWidget();
  }
  void OnFarm(uint64_t role) {
    if (role == m_owner) RefreshWidget();
  }
  void OnFuncOpen(ResDef::FuncType function);
  void OnFound();
  void OnFight();
  void OnTheftEnd();
  void ShowMood();
  void ShowState(Handle<Node> bubble, std::string_view clip);

  bool m_hasFoundThief = false;  // until dog and thief fight
};
