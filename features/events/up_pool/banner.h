// The head of each page: which activity it is, how long it goes on, and the way to its plants. The tables say how
// it looks.
#pragma once

#include "features/events/up_pool/up_pool_ui.h"
#include "ui/window/ui_window_widget.h"

namespace ResDef {
struct LevelUpRewardResConfig;
struct LianXuKJResConfig;
struct LoginActResConfig;
struct SaleGiftResConfig;
enum class ActivityType : int32_t;
enum class FuncType : int32_t;
}  // namespace ResDef

struct UpPoolBanner : Bound<UpPoolBanner, UpPoolBannerView, UIWindowWidget> {
  using UIWindowBase::Show;
  // Without a look the banner stays as it is.
  void Show(Ptr<const ResDef::LoginActResConfig> look, ResDef::FuncType function);
  void Show(Ptr<const ResDef::LevelUpRewardResConfig> look);
  void Show(Ptr<const ResDef::SaleGiftResConfig> look, ResDef::FuncType function);
  void Show(Ptr<const ResDef::LianXuKJResConfig> look, ResDef::FuncType function);
  void CountDown(ResDef::ActivityType activity, int32_t over);

  void OnClickWishBtn();

 private:
  template <class Row>
  void ShowPictures(const Row& look, const std::string& title);
  void Paint(std::string_view time, std::string_view wish);
  uint32_t m_jump = 0;
};
