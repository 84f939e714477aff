// Questions and calls from lower floors to higher ones. Each floor registers its part when the program starts.
// Until then nothing happens, and the answers are 0, false or empty:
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
  // The connection to the server is there: log the account in.
  virtual void OnServerConnected(bool /*isReconnect*/) {}
  // 0 without an account.
  virtual uint32_t AccountUin() { return 0; }
  // Days since the role was made, by the server's calendar: 1 on the first day, 0 without a role.
  virtual int32_t RoleCreateDay() { return 0; }
};

// What a short text is about: why something doesn't work, that it has worked, only how things are, or how a try
// has gone that the player may repeat at once.
enum class TipSign { Refused, Done, Explains, Failed, Succeeded };

class IUiUpcalls {
 public:
  virtual ~IUiUpcalls() = default;
  // A short text that goes away by itself: ShowTip and its kin (game/text/tips.h) bring it.
  virtual void ShowTipMsg(const std::string& /*text*/, TipSign /*sign*/) {}
  virtual void PlaySound(int32_t /*id*/) {}
  // For developers: shows the text in a window that stays.
  virtual void ShowLogUI(const std::string& /*text*/) {}
  // Asks the player whether to reconnect or to log in again. `errCode` tells how the connection was lost.
  virtual void ShowNetDisconn(int32_t /*errCode*/) {}

  // These take the name of a window's class.
  virtual bool HasWindow(std::string_view /*name*/) { return false; }
  // Whether nothing covers the main screen. ICommUI.OnActivityMainUI is a good time to ask again.
  virtual bool IsMainScreenOnTop() { return true; }
  // Opens a window. It gets `numbers` once it is there, such as its page. False when it can't be opened.
  virtual bool ShowWindow(std::string_view /*name*/, bool /*isFull*/, const std::vector<int32_t>& /*numbers*/) {
    return false;
  }
  virtual void CloseWindow(std::string_view /*name*/) {}
  // At logout also those windows close that otherwise stay.
  virtual void CloseAllWindow(bool /*isLogout*/) {}
};

class ILoginUpcalls {
 public:
  virtual ~ILoginUpcalls() = default;
  virtual void OnPlatformLogout() {}
  // Whether the platform has logged the account out: whatever was asked for the account before doesn't count then.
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
