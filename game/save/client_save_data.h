// Small records that the game keeps on the device: settings, the last server, marks of what the player has seen.
//
//   Saved<ActorSaveData>().LastGameSpeed = 2;
//   Saved<ActorSaveData>().Save();
//
// Nothing is kept without Save, which writes at once: call it after a change, not every frame.
//
// Players' devices find a record by the name of its class, and what is in it by the names in `Members`: whoever
// renames one makes all players lose what they have kept there. A number that an older record lacks reads as 0,
// whatever its start value.
#pragma once

#include <memory>

#include "core/singleton/singleton.h"
#include "game/save/save_members.h"

// Where they lie: with the host app that runs the game, or in the files of the device. Empty when there is none.
std::string LoadKeptText(const std::string& key);
void KeepText(const std::string& key, const std::string& text);

class BaseClientData {
 public:
  virtual ~BaseClientData() = default;
  void Init(const std::string& configName);
  // What was never saved, or can't be read any more, keeps its start values.
  void Load();
  // A record without any member leaves the earlier text where it is.
  void Save();

 protected:
  virtual void Members(SaveMembers& members) = 0;
  // For records that must do more than list their members.
  virtual void AfterLoad() {}

 private:
  std::string m_configName;
};

class ClientSaveData : public Singleton<ClientSaveData> {
 public:
  // The one object of this kind, or for kinds with `IsOfRole` the one of the player who is logged in.
  template <class T>
  T& GetSaveData() {
    std::string key = GetDataKey<T>();
    std::unique_ptr<BaseClientData>& record = m_dictSaveData[key];
    if (!record) {
      auto made = std::make_unique<T>();
      made->Init(key);
      record = std::move(made);
    }
    return static_cast<T&>(*record);
  }
  template <class T>
  static std::string GetDataKey() {
    return MakeKey(TypeName<T>(), T::IsOfRole);
  }

 private:
  static std::string MakeKey(std::string_view kind, bool isOfRole);

  Dict<std::string, std::unique_ptr<BaseClientData>> m_dictSaveData;
};

template <class T>
T& Saved() {
  return ClientSaveData::Instance().GetSaveData<T>();
}
