// The parts of a player that later features bring, as far as the shell needs them. Each feature replaces its own.
#pragma once

#include <string>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"
#include "game/player/item_info.h"
#include "proto/item.h"

namespace net {
struct CSActorAttrData;
struct CSActorAttrKvData;
struct CSFashionData;
struct CSNotifyEmojiData;
struct CSNotifyUsingEmojiData;
struct CSShowPetData;
struct CSShowPlantData;
struct CSShowShengwuData;
}  // namespace net

struct EquipData : RefCounted {
  // Changes since the last one, or everything.
  void UpdateBagItemData(const net::CSBagData& data) {
    if (data.IsAll == 1) m_goods.Clear();
    for (int32_t i = 0; i < data.ItemCnt; ++i) {
      const net::CSItemData& item = *data.ItemData[i];
      m_goods.Remove(item.ItemGID);
      if (item.StackCnt > 0) m_goods[item.ItemGID] = {item.ItemID, item.StackCnt};
    }
  }
  void UpdateEquipData(const Ref<net::CSEquipData>&, bool /*needNotify*/) {}
  void UpdateEquipGemInlayData(const Ref<net::CSEquipData>&) {}
  int32_t GetItemCountByItemId(uint32_t itemId) const {
    uint32_t count = 0;
    for (auto& [gid, stack] : m_goods) count += stack.ItemID == itemId ? stack.Count : 0;
    return static_cast<int32_t>(count);
  }
  // What is worn there (EquipPosDefine); none.
  Ref<ItemInfo> GetEquippedEquipDataByPos(int32_t /*posType*/) const { return nullptr; }
  int32_t GetEquippedMinPinJie() const { return 0; }
  int32_t GetEquippedMinQuality() const { return 0; }
  uint32_t GetEquipMinStarLv() const { return 0; }

 private:
  struct Stack {
    uint32_t ItemID = 0;
    uint32_t Count = 0;
  };
  Dict<uint32_t, Stack> m_goods;
};

// Clothes, guns and backgrounds that a player owns: the types 1, 2 and 3.
struct PlayerFashionData : RefCounted {
  struct FashionInfo {
    uint32_t FashionID = 0;
    bool m_isActive = false;
    bool IsWorn = false;
  };
  // What isn't among the data stays as it was.
  void UpdateFashionData(const Ref<net::CSFashionData>& data, bool isDirty);
  Ptr<const FashionInfo> GetFashionInfoByID(int32_t id) const { return m_all.Find(static_cast<uint32_t>(id)); }
  uint32_t GetWearingFashionIdByFashionType(int32_t type) const;  // 0: none
  // The best first.
  List<uint32_t> GetFashionsOfType(int32_t type) const;

 private:
  Dict<uint32_t, FashionInfo> m_all;
};

struct PlayerHeadInfo : RefCounted {
  int32_t ChatFrameID = 0;
  int32_t HeadFrameiD = 0;
  uint64_t HeadID = 0;  // the picture in the upper half, the sex in the lower
  std::string IconUrl;
  bool IsCustom = false;

  static uint64_t MakeID(int32_t head, uint8_t sex) {
    return static_cast<uint64_t>(static_cast<uint32_t>(head)) << 32 | sex;
  }
};

struct EmojiDataMgr : RefCounted {
  void UpdateEmojiData(const Ref<net::CSNotifyEmojiData>& data);
  void UpdateUsingData(const Ref<net::CSNotifyUsingEmojiData>& data);
  List<uint32_t> m_hasEmojiList;
  List<uint32_t> m_useEmojiList;  // worn
};

struct BianShenData : RefCounted {};

struct GameActorAttrData : RefCounted {
  void Set(const Ref<net::CSActorAttrData>&) {}
  void Set(const Ref<net::CSActorAttrKvData>&) {}
};

struct ActorAttrImpactMgr : RefCounted {
  explicit ActorAttrImpactMgr(std::string_view /*name*/) {}
};

struct PlantData : RefCounted {
  bool IsActive = false;
  int32_t PlantLevel = 0;
};

struct PlantDataMgr : RefCounted {
  // None for a plant that the player doesn't have.
  Ref<PlantData> GetPlantData(int32_t /*plant*/) const { return nullptr; }
  void UpdatePlantAttrData() {}
  void UpdateFightPlanData(const Ref<net::CSShowPlantData>&) {}
  bool IsUnLock(int32_t /*plant*/) const { return false; }
};

struct PlantExcWeaponDataMgr : RefCounted {};

// The player's own beasts and pets are modules; other players bring an object of their own.
struct ShengWuData {
  int32_t ChipNum = 0;
};
struct ShengWuDataMgr : RefCounted, DataCenterModule<ShengWuDataMgr> {
  void UpdateShengWuData(const Ref<net::CSShowShengwuData>&) {}
  Ptr<const ShengWuData> GetShengWuData(uint32_t /*id*/) const { return nullptr; }
};

struct PetDataMgr : RefCounted, DataCenterModule<PetDataMgr> {
  void UpdateAllPetData(const Ref<net::CSShowPetData>&) {}
  void UpdatePetAttrData() {}
};
