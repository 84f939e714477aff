// What lower floors ask of those above them. Each floor registers its part at start-up; until then nothing happens
// and every answer is neutral:
//
//   Upcall<IUiUpcalls>().PlaySound(id);
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/singleton/base_cls_template.h"

class IShellUpcalls {
 public:
  virtual ~IShellUpcalls() = default;
  // The connection is up: log the account in.
  virtual void OnServerConnected(bool /*isReconnect*/) {}
  // 0 without an account.
  virtual uint32_t AccountUin() { return 0; }
  // Days of the server's calendar since the role was made; the first one is 1, 0 without a role.
  virtual int32_t RoleCreateDay() { return 0; }
};

// What a short text is about: why something doesn't work, that it has worked, or only how things are.
enum class TipSign { Refused, Done, Explains };

class IUiUpcalls {
 public:
  virtual ~IUiUpcalls() = default;
  // A short text that goes away by itself: ShowTip, ShowDone and ShowNote (game/text/tips.h) bring it.
  virtual void ShowTipMsg(const std::string& /*text*/, TipSign /*sign*/) {}
  virtual void PlaySound(int32_t /*id*/) {}
  // For developers: a window that stays.
  virtual void ShowLogUI(const std::string& /*text*/) {}
  // Reconnect or log in again? `errCode` says how the connection was lost.
  virtual void ShowNetDisconn(int32_t /*errCode*/) {}

  // Windows are named by their class.
  virtual bool HasWindow(std::string_view /*name*/) { return false; }
  // Nothing lies over it. ICommUI.OnActivityMainUI is a good time to ask again.
  virtual bool IsMainScreenOnTop() { return true; }
  // `numbers`: what the window is told once it is there, such as its page. False when it can't be opened.
  virtual bool ShowWindow(std::string_view /*name*/, bool /*isFull*/, const std::vector<int32_t>& /*numbers*/) {
    return false;
  }
  virtual void CloseWindow(std::string_view /*name*/) {}
  // At logout really all of them go.
  virtual void CloseAllWindow(bool /*isLogout*/) {}
};

class ILoginUpcalls {
 public:
  virtual ~ILoginUpcalls() = default;
  virtual void OnPlatformLogout() {}
  // The platform has logged the account out: what was asked for it meanwhile doesn't count any more.
  virtual bool NeedLogout() { return false; }
};

class IGmUpcalls {
 public:
  virtual ~IGmUpcalls() = default;
  virtual void HandleClientGM(const std::string& /*command*/) {}
};

template <class I>
I& Upcall() {
  static I nobody;
  return BaseClsTemplate<I>::m_imp ? *BaseClsTemplate<I>::m_imp : nobody;
}
