#include "platform/Platform.h"

#include <gtest/gtest.h>

#include "data/player/GameOption.h"
#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/GameLoop.h"
#include "engine/device/Services.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "platform/AdjustManagerQeld.h"
#include "platform/AtomManager.h"
#include "platform/LocalNotificationManager.h"
#include "platform/PlatformWebPlayer.h"
#include "platform/ServicesTest.h"
#include "scenes/GameLocalNotification.h"

namespace {
TEST(Platform, KnowsLanguagesAndCountries) {
    using L = Platform::Language;
    using C = Platform::Country;
    const struct {
        const char* locale;
        L language;
        C country;
    } cases[] = {{"zh_CN", L::Chinese_zh_Hans, C::China},
                 {"zh_TW", L::Chinese_zh_Hant, C::Taiwan},
                 {"ja_JP", L::Japanese, C::Japan},
                 {"en_IN", L::English, C::Japan},
                 {"en", L::English, C::Japan},
                 {"", L::Japanese, C::Japan}};
    for (auto& c : cases) {
        EXPECT_EQ(Platform::LanguageOf(c.locale), c.language) << c.locale;
        EXPECT_EQ(Platform::CountryOf(c.locale), c.country) << c.locale;
    }
}

TEST(Platform, WithoutADeviceTheValuesAreFixed) {
    EXPECT_EQ(PlatformWebPlayer::GetApplicationVersion(), "99.99.99");
    EXPECT_TRUE(PlatformWebPlayer::appCheckSelfPermission("EXTERNAL_STORAGE"));
    EXPECT_THROW(PlatformWebPlayer::HasPreference("a"), std::logic_error);
}

TEST(Platform, KeepsTextsByKey) {
    auto folders = std::exchange(Folders(), {"build/test_platform", "build/test_platform/cache", ""});
    Platform::InitializePreference("game");
    std::string key = "../名前";
    EXPECT_FALSE(Platform::HasPreference(key));
    Platform::SavePreference(key, "値");
    EXPECT_EQ(Platform::LoadPreference(key), "値");
    Platform::SavePreference(key, "");
    EXPECT_TRUE(Platform::HasPreference(key) && !Platform::LoadPreference(key));
    Platform::DeletePrefernce(key);
    EXPECT_FALSE(Platform::HasPreference(key));
    EXPECT_TRUE(DeleteFolder("build/test_platform"));
    Folders() = folders;
}

struct Services : ServicesScene {};

TEST_F(Services, OnlyOwnLinksAreKept) {
    AppPreferences().SetText("AtomScheme", "qeld.atom:a;;qeld.atom:b;");
    for (const char* link :
         {"qeld.atom:c;qeld.atom:d", "https://example.com", "qeld.atomic:x", "qeld.atom:a b", "qeld.atom:c"}) {
        Application::SetOption("url", link);
        SceneObject::Create("AtomInitializer")->Add<AtomInitializer>();
        ASSERT_TRUE(AtomManager::Instance());
        for (int32_t i = 0; i < 4; ++i) Frame();
        AtomManager::Instance()->OnPause(false);
        for (int32_t i = 0; i < 4; ++i) Frame();
    }
    auto* links = AtomManager::Instance();
    EXPECT_EQ(links->GetURLSchemeNum(), 3);
    EXPECT_EQ(links->GetURLScheme(), "qeld.atom:a");
    links->EraseURLScheme("qeld.atom:a");
    links->EraseURLScheme("qeld.atom:b");
    EXPECT_EQ(links->GetURLScheme(), "qeld.atom:c");
    links->ClearStoredURLScheme();
}

TEST_F(Services, MilestonesAreSentOnceTheServiceRuns) {
    SceneObject::Create("Adjust")->Add<AdjustManagerQeld>();
    SceneObject* second = SceneObject::Create("Adjust2");
    Ref<AdjustManagerQeld> later = second->Add<AdjustManagerQeld>();
    EXPECT_FALSE(later);
    AdjustManagerQeld::EventJoinGuild();
    AdjustManagerQeld::Initialize(false);
    for (int32_t chapter : {0, 1, 14, 15}) AdjustManagerQeld::EventClearStoryChapter(chapter);
    AdjustManagerQeld::EventLogin("7");
    AdjustManagerQeld::EventPayment(120);
    std::string sent;
    for (auto event : AnalyticsClient::Sent())
        sent += event.name + event.values["user_id"] + event.values["revenue"] + " ";
    EXPECT_EQ(sent, "chap1 chap14 login7 7120 ");
}

TEST_F(Services, RemindersFollowTheSwitchesAndTheClock) {
    using Use = GameLocalNotification::eUseType;
    auto notices = New<GameLocalNotification>();
    auto planned = [](int32_t id) { return LocalNotifier::Planned().contains(id); };
    GameOption::m_PushNoticeFg = {true, true, true, true};
    notices->SetOnApplicationPause(true);
    EXPECT_FALSE(planned(Use::PLZ_RELOGIN));  // the switches are read with the first frame
    notices->ContWaitMain();
    const struct {
        int32_t hour, minute, reminder;
    } times[] = {{16, 0, 20}, {0, 30, 20}, {23, 50, 20}, {8, 0, 12}, {15, 59, 12}};
    for (auto& time : times) {
        DateTime now(2030, 1, 10, time.hour, time.minute);
        Clock::FollowFrames(now.ToUtc());
        notices->SetOnApplicationPause(true);
        ASSERT_TRUE(planned(Use::PLZ_RELOGIN));
        EXPECT_EQ(now.AddSeconds(double(LocalNotifier::Planned().at(Use::PLZ_RELOGIN).seconds)),
                  DateTime(2030, 1, 13, time.reminder))
            << time.hour;
    }
    notices->SetOnApplicationPause(false);
    EXPECT_FALSE(planned(Use::PLZ_RELOGIN));

    notices->SetNotificationRequest("past", -1, Use::DISPATCH_A);
    EXPECT_FALSE(planned(Use::DISPATCH_A));
    for (int32_t id : {Use::DISPATCH_A, Use::DISPATCH_E, Use::CORP_GVG_AM_1})
        notices->SetNotificationRequest("text", 60, id);
    GameOption::m_PushNoticeFg[2] = false;
    notices->ContWaitMain();
    EXPECT_FALSE(planned(Use::DISPATCH_A) || planned(Use::DISPATCH_E));
    EXPECT_TRUE(planned(Use::CORP_GVG_AM_1));
    notices->SetNotificationRequest("text", 60, Use::DISPATCH_A);
    EXPECT_FALSE(planned(Use::DISPATCH_A));
    notices->SetNotificationCancelAll();
}
}  // namespace
