#include "engine/platform/desktop_platform.h"

#include <SDL2/SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>

#include "base/format.h"
#include "base/text.h"

namespace {
std::string FirstLine(const char* path) {
  std::ifstream file(path);
  std::string line;
  std::getline(file, line);
  return line;
}

std::string SystemName() {
  std::ifstream file("/etc/os-release");
  const std::string key = "PRETTY_NAME=\"";
  for (std::string line; std::getline(file, line);) {
    if (line.starts_with(key)) return line.substr(key.size(), line.size() - key.size() - 1);
  }
  return "Linux";
}

// The system asks programs not to give its own id away, so this id is a hash of it.
std::string DeviceId() {
  uint64_t hash = 0xcbf29ce484222325;
  for (char c : "client " + FirstLine("/etc/machine-id")) hash = (hash ^ static_cast<uint8_t>(c)) * 0x100000001b3;
  return Format("{0:X16}", hash);
}

// Services and shells of other users may lack the variable HOME.
std::string HomeFolder() {
  const char* home = std::getenv("HOME");
  if (home && *home) return home;
  const passwd* user = getpwuid(getuid());
  return user && user->pw_dir ? user->pw_dir : ".";
}

// The game's own folder inside the one that `variable` names. By the desktops' rule only absolute names count.
std::string OwnFolder(const char* variable, const char* inHome) {
  const char* named = std::getenv(variable);
  return (named && *named == '/' ? named : HomeFolder() + inHome) + "/merge-defence";
}

// Only the thread that draws can ask the driver, and only once there is a window.
void AskDriver(DeviceFacts& facts) {
  using GetString = const uint8_t* (*)(uint32_t);
  const auto read =
      SDL_GL_GetCurrentContext() ? reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString")) : nullptr;
  if (!read) return;
  constexpr uint32_t kVendor = 0x1F00, kRenderer = 0x1F01, kVersion = 0x1F02;
  const auto text = [read](uint32_t name) {
    const uint8_t* value = read(name);
    return std::string(value ? reinterpret_cast<const char*>(value) : "");
  };
  facts.GraphicsVendor = text(kVendor);
  facts.GraphicsName = text(kRenderer);
  facts.GraphicsVersion = text(kVersion);
}
}  // namespace

DeviceFacts DesktopPlatform::Device() const {
  DeviceFacts facts;
  char host[256] = {};
  gethostname(host, sizeof(host) - 1);
  facts.Name = host;
  facts.Model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
  facts.Id = DeviceId();
  facts.System = SystemName();
  facts.MemoryMegabytes = SDL_GetSystemRAM();
  facts.Kind = "Desktop";
  SDL_version version;
  SDL_GetVersion(&version);
  facts.Engine = Format("SDL {0}.{1}.{2}", version.major, version.minor, version.patch);
  AskDriver(facts);
  SDL_DisplayMode screen;
  if (SDL_GetDesktopDisplayMode(0, &screen) == 0) {
    facts.ScreenWidth = screen.w;
    facts.ScreenHeight = screen.h;
  }
  return facts;
}

NetworkKind DesktopPlatform::Network() const {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return NetworkKind::None;
  NetworkKind kind = NetworkKind::None;
  for (const ifaddrs* each = all; each; each = each->ifa_next) {
    bool isInternet =
        each->ifa_addr && (each->ifa_addr->sa_family == AF_INET || each->ifa_addr->sa_family == AF_INET6);
    if (!isInternet || !(each->ifa_flags & IFF_RUNNING) || (each->ifa_flags & IFF_LOOPBACK)) continue;
    std::string_view name = each->ifa_name;
    bool isMobile = name.starts_with("ww") || name.starts_with("ppp");
    if (!isMobile) kind = NetworkKind::Local;
    if (kind == NetworkKind::None) kind = NetworkKind::Mobile;
  }
  freeifaddrs(all);
  return kind;
}

// Turns the system's "zh_CN.UTF-8" into "zh-CN".
std::string DesktopPlatform::Language() const {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    if (!value || !*value) continue;
    std::string language = value;
    language = language.substr(0, language.find_first_of(".@"));
    return language == "C" || language == "POSIX" ? "" : Replace(language, "_", "-");
  }
  return "";
}

std::string DesktopPlatform::PlayersFolder() { return OwnFolder("XDG_DATA_HOME", "/.local/share"); }
std::string DesktopPlatform::SettingsFolder() { return OwnFolder("XDG_CONFIG_HOME", "/.config"); }

bool DesktopPlatform::SetClipboard(const std::string& text) { return SDL_SetClipboardText(text.c_str()) == 0; }

void DesktopPlatform::KeepAwake(bool on) { on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

// Starts the system's browser with the address as one argument, never through a shell.
bool DesktopPlatform::ShowAddress(const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; }
