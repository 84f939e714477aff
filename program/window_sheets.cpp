#include "program/window_sheets.h"

#include <algorithm>
#include <cstring>
#include <filesystem>

#include "base/console.h"
#include "core/package/developer.h"
#include "engine/draw/shapes.h"
#include "engine/ui/pointer.h"
#include "game/net/qex_util.h"
#include "program/shell/client.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"
#include "program/window_samples.h"

namespace {
constexpr int32_t kCaption = 36;
constexpr int32_t kGap = 8;
constexpr int32_t kLargest = 1580;  // width and height of a sheet, small enough to be seen as a whole
constexpr float kOpening = 1.5f;    // seconds until a window has come in
const Color kInk = Color::Hex(0x3A2A4D);

// The devices: a phone of the design's shape, a tall phone, and a tablet.
struct Device {
  int32_t Width, Height;
  int32_t Shrinks;  // how many times smaller a window is on the sheet
};
constexpr Device kDevices[] = {{750, 1334, 2}, {640, 1500, 2}, {1536, 2048, 4}};

// Copies a picture into a sheet, `times` times smaller: each new pixel is the mean of `times` x `times` old ones.
void Shrink(const Bitmap& from, int32_t times, Bitmap& to, int32_t left, int32_t top) {
  for (int32_t y = 0; y < from.Height / times; ++y) {
    for (int32_t x = 0; x < from.Width / times; ++x) {
      for (int32_t channel = 0; channel < 4; ++channel) {
        int32_t sum = 0;
        for (int32_t i = 0; i < times * times; ++i) {
          sum += from.At(x * times + i % times, y * times + i / times)[channel];
        }
        to.At(left + x, top + y)[channel] = static_cast<uint8_t>(sum / (times * times));
      }
    }
  }
}

class Sheets {
 public:
  Sheets(Client& client, const std::string& folder, const Device& device)
      : m_client(client),
        m_name(Format("{0}/{1}x{2}-", folder, device.Width, device.Height)),
        m_shrinks(device.Shrinks),
        m_cellWidth(device.Width / device.Shrinks + kGap),
        m_cellHeight(device.Height / device.Shrinks + kCaption),
        m_columns(kLargest / m_cellWidth),
        m_rows(std::max(kLargest / m_cellHeight, 1)) {}

  void Add(std::string_view name, const Bitmap& window) {
    if (m_used == 0) Clear();
    int32_t left = m_used % m_columns * m_cellWidth;
    int32_t top = m_used / m_columns * m_cellHeight;
    Shrink(Caption(name), 1, m_sheet, left, top);
    Shrink(window, m_shrinks, m_sheet, left, top + kCaption);
    if (++m_used == m_columns * m_rows) Save();
  }

  void Save() {
    if (m_used == 0) return;
    m_sheet.Height = (m_used + m_columns - 1) / m_columns * m_cellHeight;
    m_sheet.Pixels.resize(size_t(m_sheet.Width) * m_sheet.Height * 4);
    std::string path = Format("{0}{1}.png", m_name, ++m_count);
    SavePng(path, m_sheet);
    Walker::Say("{0}", path);
    m_used = 0;
  }

 private:
  void Clear() {
    m_sheet = Bitmap(m_columns * m_cellWidth, m_rows * m_cellHeight);
    std::ranges::fill(m_sheet.Pixels, uint8_t{255});
  }

  Bitmap Caption(std::string_view name) {
    Area area{{0, 0}, {static_cast<float>(m_cellWidth - kGap), kCaption}};
    m_caption.Clear();
    m_caption.Begin({});
    TextStyle style{.Size = 24, .SmallestSize = 12, .Align = TextAlign::Center, .Wrap = false};
    DrawText(m_caption, Shape(name, style, area.Size()), area, {.Tint = kInk});
    m_caption.Finish();
    return m_client.Picture(m_caption, area.Size(), {});
  }

  Client& m_client;
  std::string m_name;
  int32_t m_shrinks;
  int32_t m_cellWidth;
  int32_t m_cellHeight;
  int32_t m_columns;
  int32_t m_rows;
  DrawList m_caption;
  Bitmap m_sheet;
  int32_t m_used = 0;
  int32_t m_count = 0;
};
}  // namespace

void MakeWindowSheets(Client& client, StandInWorld* standIn, const std::string& folder,
                      const std::string& beginning) {
  std::filesystem::create_directories(folder);
  SamplePlayer player(standIn ? &standIn->Server() : nullptr);
  int32_t newcomer = 100;
  const bool isForDeveloper = Developer::IsOn;  // some samples need the developers' doors
  for (const Device& device : kDevices) {
    client.SetPictureSize(device.Width, device.Height);
    Sheets sheets(client, folder, device);
    for (std::string_view name : WindowSampleNames()) {
      if (!name.starts_with(beginning)) continue;
      player.Wait(kOpening);
      Guarded(name, [&] {
        if (!player.Open(name)) Walker::Say("{0} doesn't open.", name);
      });
      player.Wait(kOpening);
      sheets.Add(name, client.Picture());
      Pointer::Cancel();  // some samples hold a finger down
      Developer::IsOn = isForDeveloper;
      // Each window gets a new player: the one before may have used up what it needs, or hear other activities.
      QexUtil::ExcuteGM("kicked");  // leaves his league, so that the next player finds room there
      // Ends the events of other samples: the game can hear of 64 activities at most.
      for (const char* line : {"festival 0", "turn 1"}) QexUtil::ExcuteGM(line);
      if (!(WalkOut(player) && WalkInAgain(player, std::to_string(++newcomer))))
        throw GameError("no new player gets into the game");
    }
    sheets.Save();
  }
}
