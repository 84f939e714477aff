// Draws a battle field, a mail window and a sheet of boxes and effects, to judge the game's style by eye:
// draw_demo OUT.png [scale]
#include <cstdio>
#include <cstdlib>

#include "base/format.h"
#include "engine/content/content.h"
#include "engine/draw/renderer.h"
#include "engine/draw/shapes.h"
#include "engine/text/font.h"
#include "engine/window/desktop_window.h"

namespace {
constexpr float kWidth = 750;
constexpr float kHeight = 1334;
constexpr float kGap = 20;  // between the three pages
constexpr float kAll = 3 * kWidth + 2 * kGap;

const Color kInk = Color::Hex(0x3A2A4D);
const Color kWhite;
const Color kQuiet = Color::Hex(0x8A7C99);

// Places things like a designer does: y counts from the top.
class Page {
 public:
  explicit Page(DrawList& list, float left = 0) : m_list(list), m_left(left) {}

  Area At(float x, float y, float width, float height) const {
    return {{x, kHeight - y - height}, {x + width, kHeight - y}};
  }

  void Picture(const char* name, float x, float y, float width, float height, const PictureStyle& style = {}) {
    Begin({});
    DrawPicture(m_list, Pictures::Find(name), At(x, y, width, height), style);
  }

  void Shadow(float x, float y, float width) {
    Begin({});
    Color shadow = kInk;
    shadow.a = 64;
    DrawDisc(m_list, At(x - width / 2, y - width * 0.14f, width, width * 0.28f), shadow);
  }

  void Text(std::string_view text, float x, float y, float width, float height, const TextStyle& style, Color tint,
            bool outlined = false) {
    Look look;
    look.Outline = kInk;
    look.OutlineWidth = outlined ? style.Size / 9 : 0;
    Begin(look);
    Area area = At(x, y, width, height);
    DrawText(m_list, Shape(text, style, area.Size()), area, {.Tint = tint});
  }

  void Bar(float x, float y, float width, float amount) {
    Picture("bar", x, y, width, 13);
    Picture("bar_red", x + 3, y + 3, width - 6, 7, {.How = PictureStyle::Fill::FromLeft, .Amount = amount});
  }

  void Begin(const Look& look) {
    DrawState state;
    state.Where.Origin = {m_left, 0};
    state.Colors = look;
    m_list.Begin(state);
  }

  DrawList& m_list;
  float m_left;
};

const TextStyle kTitle{.Size = 42, .Align = TextAlign::Center};
const TextStyle kButton{.Size = 30, .Align = TextAlign::Center};
const TextStyle kHeading{.Size = 32};
const TextStyle kSmall{.Size = 23};
const TextStyle kNumber{.Size = 28, .Align = TextAlign::Center};

void DrawTopBar(Page& page) {
  page.Picture("topbar", 0, 0, kWidth, 96);
  page.Picture("btn_back", 24, 18, 64, 62);
  const char* purses[][2] = {{"gold", "12.5K"}, {"diamond", "380"}, {"lightning", "60/60"}};
  for (int i = 0; i < 3; ++i) {
    float x = 150 + static_cast<float>(i) * 186;
    page.Picture("purse", x, 28, 160, 42);
    page.Picture(purses[i][0], x - 18, 20, 58, 58);
    page.Text(purses[i][1], x + 36, 28, 120, 40, kNumber, kWhite);
  }
  page.Picture("btn_add", 694, 28, 44, 44);
}

void DrawMonster(Page& page, const char* name, float x, float y, float size, float life) {
  page.Shadow(x, y + size / 2 - 2, size * 0.8f);
  page.Picture(name, x - size / 2, y - size / 2, size, size);
  page.Bar(x - size * 0.4f, y - size / 2 - 16, size * 0.8f, life);
}

void DrawField(Page& page) {
  page.Begin({});
  DrawColor(page.m_list, page.At(0, 0, kWidth, kHeight), Color::Hex(0x8FD06B));
  DrawColor(page.m_list, page.At(0, 108, kWidth, 14), Color::Hex(0x5FAE4C));
  DrawColor(page.m_list, page.At(0, 122, kWidth, 400), Color::Hex(0xEBCB94));
  DrawColor(page.m_list, page.At(0, 522, kWidth, 14), Color::Hex(0x5FAE4C));

  DrawMonster(page, "zombie", 96, 204, 100, 0.7f);
  DrawMonster(page, "troll", 232, 282, 100, 0.7f);
  DrawMonster(page, "snail", 372, 190, 84, 0.5f);
  DrawMonster(page, "crab", 504, 186, 76, 0.8f);
  DrawMonster(page, "spider", 630, 190, 88, 0.6f);
  DrawMonster(page, "boar", 140, 400, 92, 0.4f);
  DrawMonster(page, "beetle", 288, 410, 74, 0.9f);
  DrawMonster(page, "rat", 492, 310, 84, 0.7f);
  DrawMonster(page, "ghost", 444, 424, 90, 0.3f);
  DrawMonster(page, "trex", 656, 390, 130, 0.8f);
  page.Picture("hit", 376, 236, 70, 70);
  page.Picture("fire", 318, 336, 46, 46);
  page.Text("-128", 356, 218, 110, 40, kNumber, Color::Hex(0xFFC42E), true);

  const char* plants[] = {"sunflower", "tulip",  "cactus", "mushroom",  "chilli",   "rose",     "",
                          "corn",      "sprout", "lotus",  "eggplant",  "hibiscus", "hyacinth", "",
                          "tomato",    "carrot", "carrot", "pineapple", "pumpkin",  "marigold"};
  for (int i = 0; i < 20; ++i) {
    float x = 34 + static_cast<float>(i % 5) * 138;
    float y = 556 + static_cast<float>(i / 5) * 132;
    page.Picture("soil", x, y, 130, 124);
    if (!*plants[i]) continue;
    page.Shadow(x + 65, y + 94, 76);
    page.Picture(plants[i], x + 21, y + 10, 88, 88);
    TextStyle level{.Size = 24, .Align = TextAlign::Right};
    if (i % 3 == 0) page.Text(Format("Lv.{0}", i % 4 + 1), x, y + 88, 122, 30, level, kWhite, true);
  }
}

void DrawMenu(Page& page) {
  page.Begin({});
  DrawColor(page.m_list, page.At(0, 1150, kWidth, 184), kInk);
  DrawColor(page.m_list, page.At(0, 1155, kWidth, 184), Color::Hex(0xFFF4D9));
  const char* buttons[][3] = {{"btn_blue", "mail", "邮件"},
                              {"btn_gold", "gift", "礼物"},
                              {"btn_red", "battle", "战斗"},
                              {"btn_violet", "trophy", "联赛"},
                              {"btn_green", "home", "家园"}};
  for (int i = 0; i < 5; ++i) {
    float x = 22 + static_cast<float>(i) * 144;
    page.Picture(buttons[i][0], x, 1172, 130, 136);
    page.Picture(buttons[i][1], x + 26, 1178, 78, 78);
    page.Text(buttons[i][2], x, 1252, 130, 44, kButton, kWhite, true);
  }
  page.Picture("badge", 126, 1162, 34, 34);
  page.Text("3", 126, 1162, 34, 33, {.Size = 22, .Align = TextAlign::Center}, kWhite);
}

void DrawMail(Page& page) {
  page.Begin({});
  Color shade = kInk;
  shade.a = 160;
  DrawColor(page.m_list, page.At(0, 0, kWidth, kHeight), shade);

  page.Picture("panel", 38, 190, 674, 960);
  page.Picture("title", 176, 144, 398, 88);
  page.Text("邮件 Mail", 176, 144, 398, 80, kTitle, kWhite, true);
  page.Picture("btn_close", 642, 156, 76, 76);
  const char* mails[][5] = {
      {"gift", "每日礼物", "Daily gift from the farm", "btn_green", "领取"},
      {"festival_gift", "新年快乐", "恭喜发财！<color=#F24B5B>双倍金币</color> <img=gold>888", "btn_green",
       "领取"},
      {"trophy", "联赛奖励", "League season 3: rank 12", "btn_gold", "领取"},
      {"task", "更新公告", "Version 0.2 notes, <a href=1><color=#2EA6F2>read more</color></a>", "btn_blue",
       "查看"},
      {"mail_letter_old", "旧邮件", "Its picture is missing", "btn_grey", "已读"}};
  for (int i = 0; i < 5; ++i) {
    float y = 254 + static_cast<float>(i) * 150;
    page.Picture("row", 66, y, 618, 138);
    page.Picture(mails[i][0], 84, y + 18, 96, 96);
    page.Text(mails[i][1], 200, y + 24, 300, 42, kHeading, kInk);
    page.Text(mails[i][2], 200, y + 70, 320, 36, kSmall, kQuiet);
    page.Picture(mails[i][3], 534, y + 34, 132, 70);
    page.Text(mails[i][4], 534, y + 32, 132, 68, kButton, kWhite, true);
  }
  const char* tools[][2] = {{"btn_blue", "glyph_settings"}, {"btn_violet", "glyph_friends"},
                            {"btn_gold", "glyph_shop"},     {"btn_green", "glyph_sound_on"},
                            {"btn_brown", "glyph_lock"},    {"btn_blue", "glyph_search"},
                            {"btn_red", "glyph_delete"}};
  for (int i = 0; i < 7; ++i) {
    float x = 66 + static_cast<float>(i) * 90;
    page.Picture(tools[i][0], x, 1030, 80, 80);
    page.Picture(tools[i][1], x + 17, 1044, 46, 46);
  }
}
void DrawBoxes(Page& page) {
  const char* names[] = {"panel",     "panel_dark", "title",     "row",      "input",   "tip",
                         "purse",     "btn_blue",   "btn_green", "btn_gold", "btn_red", "btn_violet",
                         "btn_brown", "btn_grey",   "btn_close", "btn_back", "btn_add", "badge",
                         "bar",       "bar_red",    "bar_green", "bar_gold", "soil",    "topbar"};
  for (int i = 0; i < 24; ++i) {
    float x = 24 + static_cast<float>(i % 4) * 180;
    float y = 24 + static_cast<float>(i / 4) * 130;
    bool isBar = std::string_view(names[i]).starts_with("bar");
    page.Picture(names[i], x, y, 160, isBar ? 26 : 80);
    page.Text(names[i], x, y + 84, 160, 30, {.Size = 20, .Align = TextAlign::Center}, kInk);
  }
}

void DrawEffects(Page& page) {
  auto picture = [&](int place, const Look& look, const PictureStyle& style = {}) {
    page.Begin(look);
    DrawPicture(page.m_list, Pictures::Find("trex"), page.At(24 + static_cast<float>(place) * 118, 830, 110, 110),
                style);
  };
  picture(0, {.Gray = 1});
  picture(1, {.Outline = Color::Hex(0xFFC42E), .OutlineWidth = 3});
  picture(2, {.Highlight = kWhite, .HighlightAmount = 0.6f});
  picture(3, {.Circle = true});
  picture(4, {}, {.How = PictureStyle::Fill::Clockwise, .Amount = 0.7f});
  picture(5, {}, {.How = PictureStyle::Fill::FromBottom, .Amount = 0.5f});

  page.Begin({.Outline = kInk, .OutlineWidth = 6});
  TextPaint gold{.Gradient = Tints::TopToBottom(Color::Hex(0xFFF2A8), Color::Hex(0xFF9A2E)),
                 .Shadow = Color::Hex(0x3A2A4D, 120),
                 .ShadowOffset = {0, -7}};
  DrawText(page.m_list, Shape("胜利 Victory!", {.Size = 84}), page.At(24, 960, 700, 110), gold);

  page.Begin({});
  DrawRing(page.m_list, page.At(24, 1090, 120, 120), 0.85f, Color::Hex(0x2EA6F2));
  DrawDisc(page.m_list, page.At(54, 1120, 60, 60), Color::Hex(0x2EA6F2, 120));
  for (int i = 0; i < 8; ++i) {
    Vec2 from = page.At(180, 1210, 0, 0).Min;
    DrawLine(page.m_list, from, from + Vec2{110, static_cast<float>(i) * 16}, 1 + static_cast<float>(i), kInk);
  }
  TextStyle body{.Size = 24, .Bold = false};
  page.Text(
      "长的文字用细体：种下向日葵，收集阳光，合成更强的植物，保护你的家园。Long texts take the regular weight.",
      320, 1090, 400, 130, body, kInk);
}
}  // namespace

int main(int count, char** words) try {
  const char* path = count > 1 ? words[1] : "draw_demo.png";
  float scale = count > 2 ? static_cast<float>(std::atof(words[2])) : 1;
  LoadFonts();
  DrawList list;
  for (float left : {0.0f, kWidth + kGap}) {
    Page page(list, left);
    DrawField(page);
    DrawTopBar(page);
    DrawMenu(page);
    if (left > 0) DrawMail(page);
  }
  Page sheet(list, 2 * (kWidth + kGap));
  DrawBoxes(sheet);
  DrawEffects(sheet);
  list.Finish();

  int32_t width = static_cast<int32_t>(kAll * scale);
  int32_t height = static_cast<int32_t>(kHeight * scale);
  DesktopWindow window("draw demo", width, height, DesktopWindow::Place::Memory);
  Renderer renderer;
  renderer.Draw(list, {{0, 0}, {kAll, kHeight}}, width, height, Color::Hex(0xF6EFE2));
  SavePng(path, renderer.Read());
  std::printf("%zu quads in %zu draw calls\n", list.Vertices().size() / 4, list.Batches().size());
  for (const std::string& line : Content::Missing()) std::printf("missing: %s\n", line.c_str());
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
