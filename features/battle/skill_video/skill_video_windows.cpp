/*
 * Fills a window with skill icons and plays a video for them, either in the engine's own player
 * or, in a mini game on WebGL, by the app around the game. Both ways in, for a plant or for a
 * given video, first reset the window, then collect the skills, lay out their icons and at last
 * ask for the video. A video whose file is on the device plays at once; otherwise it is loaded as
 * an asset, written to the device and played from there. The path that is wanted now ties a
 * request to its answer, which may come after the window has moved on.
 */
#include "features/battle/skill_video/skill_video_windows.h"

#include <filesystem>

#include "base/file.h"
#include "config/rows/build.h"
#include "config/rows/plant.h"
#include "core/assets/asset.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/resources/vq_resources.h"
#include "core/service/vq_platform.h"
#include "core/time/game_timer.h"
#include "engine/platform/platform.h"
#include "engine/scene/component_type.h"
#include "engine/video/video_player.h"
#include "features/battle/skill_video/mini_game_video_data_mgr.h"
#include "features/battle/skill_video/skill_video_cfg_mgr.h"
#include "features/battle/skill_video/skill_video_ui.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/plant_item/skill_item.h"
#include "ui/popup/common_ui_controller.h"
#include "ui/window/tip_layer.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
using Build = Ptr<const ResDef::BuildConfig>;

// Another version of the game brings its own videos.
std::string EndingOfVersion() { return "_" + BaseConfigInfo::AbVersion + ".mp4"; }
// Where the device keeps the video.
std::string KeptAs(const std::string& path) {
  // Without a slash rfind gives npos, and npos + 1 is 0, so the whole path stays. With version
  // "7", "a/b" becomes b_7.mp4 in the data folder.
  return Platform::Get().DataFolder() + "/" + path.substr(path.rfind('/') + 1) + EndingOfVersion();
}
// Nobody plays those of earlier versions any more, and the device would fill up with them.
void RemoveOlderVideos() {
  // With an error code the opening does not throw: a folder that can't be read gives an empty
  // loop, and nothing is removed.
  std::error_code error;
  for (const auto& file : std::filesystem::directory_iterator(Platform::Get().DataFolder(), error)) {
    const std::string& path = file.path().native();
    // The underscore in the ending counts: for version "7" b_7.mp4 stays, while b_17.mp4 goes. The
    // test looks at the ending alone, so other code must not keep .mp4 files of its own directly
    // in this folder.
    if (path.ends_with(".mp4") && !path.ends_with(EndingOfVersion())) std::filesystem::remove(path, error);
  }
}
}  // namespace

struct VideoSkillDescItem : Bound<VideoSkillDescItem, VideoSkillDescItemView, UIWindowWidget> {
  // Needs a row, as `build` is read without a check; AddSkill lets only skills with a row into the
  // list. The value is put into the words first, because the text for passive skills takes the
  // finished words as its argument.
  void Init(Build build, bool isPassive) {
    constexpr int32_t kPassive = 21001090;
    std::string words = Format(build->Desc, build->DescVal);
    m_textName->SetText(build->Name);
    m_textDesc->SetText(isPassive ? G::R(kPassive, words) : words);
    Show(true);
  }
  void OnClickCloseBtn() { Show(false); }
};

struct SkillVideoPlayUI : Bound<SkillVideoPlayUI, SkillVideoPlayUIView, UIWindow>, ShowsSkillVideo {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  UIWindowType GetWindowType() override { return AboveOthers(*this); }
  // ShowNothing, which OnCreate calls, uses the player and the description without a check, so
  // both have to be bound before it.
  void BindMemberProperty() override {
    m_player = m_goVideo->Get<VideoPlayer>();
    m_skillDescItem = CreateWidget<VideoSkillDescItem>(m_itemDesc, false);
    m_oneSkillItem = CreateWidget<SkillItem>(m_itemOneSkill);
  }
  void OnCreate() override {
    UISys::Mgr().CloseWindow("ItemTipsUI");
    ShowNothing();
  }
  void OnDestroy() override {
    m_videoPath.clear();  // a video that was asked for may still arrive, and is ignored then
    // The host's video is no part of this window and would outlive it. This also ends a timer that
    // would still start one.
    StopHostVideo();
  }

  // Shows all skills of a plant, and the video of the first one that has any.
  void ShowSkillVideo(const Ref<PlantData>& plantData) override {
    // Comes before the check, so that a null plant leaves an empty window and not the skills of
    // the plant before.
    ShowNothing();
    if (!plantData) return;
    std::string first;
    for (auto row : PlantTables().GetAllUnlockBuildIDFeats(plantData->PlantID)) {
      // A passive id wins over the other one: ids 0 and 8 give the passive skill 8, ids 7 and 0
      // give the active skill 7. With neither the id is 0, which AddSkill turns down.
      bool isPassive = row->UnlockPassiveBuildID >= 1;
      int32_t id = isPassive ? row->UnlockPassiveBuildID : std::max(row->UnlockBuildID, 0);
      // AddSkill has to stand first: behind `first.empty()` it would no longer run once a video is
      // found, and the later icons would be missing. A skill with an empty path leaves `first`
      // empty, so the next one is tried.
      if (AddSkill(id, isPassive) && first.empty()) {
        first = SkillVideoCfgMgr::Instance().GetVideoPath(static_cast<uint32_t>(id));
      }
    }
    // Side by side, four icons take 4 * 117 + 3 * 40 = 588; with the small gap five take only 5 *
    // 117 + 4 * 6 = 609.
    ShowSkills(m_skills.size() > 4 ? 6.0f : 40.0f, 117, false);
    if (!first.empty()) Play(first);
  }

  void ShowSkillVideo(const std::string& videoPath, const List<int32_t>& skillIdList) override {
    ShowNothing();
    if (videoPath.empty()) return;
    for (int32_t id : skillIdList) AddSkill(id, false);
    // The list as given decides, not the skills that were found: of two ids one may have no row,
    // and the grid then shows a single icon.
    if (skillIdList.size() == 1) {
      ShowOneSkill();
    } else {
      bool isMany = m_skills.size() > 4;
      ShowSkills(isMany ? 45.0f : 40.0f, isMany ? 80.0f : 117.0f, true);
    }
    Play(videoPath);
  }

 private:
  struct Skill {
    Build What;
    bool IsPassive = false;
  };

  void ShowNothing() {
    m_skills.clear();
    m_videoPath.clear();
    m_player->Stop();
    StopHostVideo();
    m_goVideo->SetActive(false);
    m_tfLoading->SetActive(false);
    m_textNoVideo->SetActive(true);
    m_goSkillList->SetActive(false);
    m_goOneSkill->SetActive(false);
    m_skillDescItem->Show(false);
  }

  // A skill without a row is left out, with its icon.
  bool AddSkill(int32_t buildId, bool isPassive) {
    // The id is checked before the cast, since -1 would turn into the key 4294967295.
    Build build =
        buildId > 0 ? SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(buildId)) : nullptr;
    if (build) m_skills.push_back({build, isPassive});
    return build != nullptr;
  }

  void ShowOneSkill() {
    m_goOneSkill->SetActive(!m_skills.empty());
    if (m_skills.empty()) return;
    Build build = m_skills[0].What;
    m_oneSkillItem->Init(build, false, true, true);
    m_textOneSkill->SetText(Format(build->Desc, build->DescVal));
  }

  void ShowSkills(float gap, float cell, bool hasNames) {
    m_goSkillList->SetActive(!m_skills.empty());
    m_gridSkills->Gap = {gap, 0};
    // Names need 34 more in height: a cell of 117 becomes 151 high, one of 80 becomes 114.
    m_gridSkills->Cell = {cell, hasNames ? cell + 34 : cell};
    const auto onTap = SkillItem::Tap::Of<&SkillVideoPlayUI::OnClickSkill>(this);
    ShowAll(m_curskillList, m_skills, m_gridSkills->GetNode(), m_itemSkill,
            [&](auto& item, auto& skill, int32_t place) {
              item.Init(skill.What, onTap, place, hasNames, true);
              item.SetBeiDongSkillIconVisiable(skill.IsPassive);
            });
  }
  void OnClickSkill(int32_t, int32_t index) {
    // The index is the place that ShowSkills gave the item, so m_skills must keep its order while
    // the icons are shown. A wrong index throws here.
    const Skill& skill = m_skills.at(static_cast<size_t>(index));
    m_skillDescItem->Init(skill.What, skill.IsPassive);
  }

  // Plays the video from the device, if it was played before; else it is fetched.
  void Play(const std::string& path) {
    // Set before either way of playing: StartHostVideo reads it some time later, and the answer of
    // a load is compared with it.
    m_videoPath = path;
    m_textNoVideo->SetActive(false);
    if (MiniGameLib::IsMiniGame() && VqPlatform::IsWebGLPlatform()) return PlayByHost();
    if (StartFile(KeptAs(path))) return;
    m_tfLoading->SetActive(true);
    auto onLoaded = [this, path](const Ref<TextAsset>& video) {
      if (path == m_videoPath) OnLoaded(path, video);  // another video may be wanted by now
    };
    VqResources::LoadResourceAssetAsync<TextAsset>("Video/Skill/" + path,
                                                   Delegate<void(Ref<TextAsset>)>::Fn(this, onLoaded));
  }
  void OnLoaded(const std::string& path, const Ref<TextAsset>& video) {
    m_tfLoading->SetActive(false);
    // A null asset, empty bytes and a failed write all count as not kept. Older videos go only
    // after the new one is written, so a failed load costs the device nothing.
    bool isKept = video && !video->Bytes.empty() && ReplaceFile(KeptAs(path), video->Bytes);
    if (isKept) RemoveOlderVideos();
    if (!isKept || !StartFile(KeptAs(path))) m_textNoVideo->SetActive(true);
  }
  bool StartFile(const std::string& file) {
    bool isPlaying = m_player->Play(file);
    m_goVideo->SetActive(isPlaying);
    return isPlaying;
  }

  // The app around the game lays the video over it, as soon as the window has its places.
  void PlayByHost() {
    // Ends a waiting timer and a running video first, so that two requests in a row don't leave
    // two videos on the screen.
    StopHostVideo();
    m_hostDelay = GameTimerMgr::Instance().CreateOnceFrameTimer(
        "delayPlayH5Video", GameTimerAction::Of<&SkillVideoPlayUI::StartHostVideo>(this));
  }
  void StartHostVideo() {
    const Vec2 window = m_go->Size(), half = m_goVideo->Size() * 0.5f;
    // The middle of the video, seen from the window. In a window of 1000 by 2000, a video of 600
    // by 400 at (0, 500) gives Left 0.2, Right 0.8, Top 0.5 - 700 / 2000 = 0.15 and Bottom 0.35.
    // The sign of y turns because it grows upwards here and downwards in the area.
    const Vec3 at = m_go->World().Inverse(m_goVideo->WorldPosition());
    // Parts of the screen, from its upper left corner.
    const IMiniGameLib::HostArea area{.Left = 0.5f + (at.x - half.x) / window.x,
                                      .Right = 0.5f + (at.x + half.x) / window.x,
                                      .Top = 0.5f - (at.y + half.y) / window.y,
                                      .Bottom = 0.5f - (at.y - half.y) / window.y};
    const MiniGameVideoDataMgr& videos = MiniGameVideoDataMgr::Instance();
    m_hostVideo = videos.GetVideoName(m_videoPath);
    MiniGameLib::Host().CreateVideo(m_hostVideo, videos.GetVideoUrl(m_hostVideo), area, true);
  }
  void StopHostVideo() {
    EndTimer(m_hostDelay);
    // The name is emptied as it is handed over, so a second call finds nothing to destroy.
    if (!m_hostVideo.empty()) MiniGameLib::Host().DestroyVideo(std::exchange(m_hostVideo, ""));
  }

  Handle<VideoPlayer> m_player;
  Handle<VideoSkillDescItem> m_skillDescItem;
  Handle<SkillItem> m_oneSkillItem;
  std::vector<Handle<SkillItem>> m_curskillList;
  std::vector<Skill> m_skills;  // of the shown icons
  std::string m_videoPath;      // the video that is wanted now
  std::string m_hostVideo;      // the video that the app around the game plays
  Handle<GameTimer> m_hostDelay;
};

void InGame_skill_video() {
  RegisterComponent<VideoPlayer>();
  RegisterWindows<SkillVideoPlayUI>();
  RegisterSkillDetail();
}
