#include "engine/content/content.h"
#include "engine/frame/frame.h"
#include "engine/ui/test_stage.h"
#include "engine/web/scripted_web.h"
#include "ui/web_picture/async_image_download_behaviour.h"

namespace {
// Has a picture at every address but one.
struct PictureServer : WebDriver {
  void Start(Ref<WebRequest> request) override {
    s_asked += request->Call.Address + " ";
    request->Status = 200;
    request->Bytes = request->Call.Address == "bad" ? "no picture" : *Content::Read("art/gold.png");
    m_done.push_back(request);
  }
  void Poll() override {
    for (const Ref<WebRequest>& request : std::exchange(m_done, {})) request->Finish("");
  }
  std::vector<Ref<WebRequest>> m_done;
  static inline std::string s_asked;
};

TEST_F(TestStage, PicturesFromTheWebAreAskedForOnce) {
  Web::Use(std::make_unique<PictureServer>());
  auto show = [&](const std::string& address) {
    Node* node = new Node("Image", Root);
    Image& image = node->Add<Image>();
    node->SetActive(false);
    AsyncImageDownloadBehaviour::Instance().SetAsyncImage(address, &image);
    Frame::Run(0.01f);
    return node->ActiveSelf();
  };
  EXPECT_FALSE(show(""));
  EXPECT_FALSE(show("bad"));
  for (const char* address : {"a", "b", "c", "a", "d", "e", "b", "f", "a"}) EXPECT_TRUE(show(address)) << address;
  EXPECT_EQ(PictureServer::s_asked, "bad a b c d e f a ");
  Web::Use(nullptr);
}

TEST_F(TestStage, TheLastAddressOfAnImageCounts) {
  ScriptedWeb& web = ScriptedWeb::Install("https://files.example/* -> silent");
  Image& image = Root->Add<Image>();
  for (const char* name : {"old", "new"}) {
    AsyncImageDownloadBehaviour::Instance().SetAsyncImage(std::string("https://files.example/") + name, &image);
  }
  for (int32_t answered : {1, 0}) {
    Ref<WebRequest> request = web.Asked[answered];
    request->Status = 200;
    request->Bytes = *Content::Read("art/gold.png");
    request->Finish("");
    Frame::Run(0.01f);
  }
  ASSERT_TRUE(image.Shows);
  EXPECT_EQ(image.Shows.Get()->Name, "https://files.example/new");
  Web::Use(nullptr);
}
}  // namespace
