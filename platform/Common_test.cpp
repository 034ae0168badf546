/*
 * Checks the state machine, the singleton component and the XML conversion by their visible
 * effects. The handlers of a Mode append to one string, which shows the order of the calls; a
 * counter shows how many singletons got their end call; a record is written, read and written
 * again.
 */
#include "platform/Common.h"

#include <gtest/gtest.h>

#include "engine/scene/ScenePlayer.h"

using namespace OKTFW::Common;

namespace {
TEST(Mode, EntersAndLeavesStatesInOrder) {
    std::string heard;
    Mode* mode = nullptr;
    auto say = [&](const char* text) { return [&heard, text] { heard += text; }; };
    Mode made({{"A",
                [&] {
                    heard += "A+ ";
                    // "A+ " is three characters long, so only the first entry into A moves on to
                    // B; init(0) at the end stays in A.
                    if (heard.size() < 4) mode->set(1);
                },
                say("A "), say("A- ")},
               {"B", say("B+ "), say("B "), say("B- ")},
               {"silent"}});
    mode = &made;
    mode->proc();
    EXPECT_EQ(heard, "A+ A- B+ B ");
    // Setting the current state again does not restart it: just "B " is added.
    mode->set(1);
    mode->proc();
    mode->term();
    mode->proc();
    mode->init(2);
    mode->proc();
    mode->init(0);
    EXPECT_EQ(heard, "A+ A- B+ B B B- B+ B B- A+ ");
    EXPECT_STREQ(mode->getName(1), "B");
    EXPECT_EQ(mode->getName(7), nullptr);
}

struct Only : Singleton<Only> {
    static inline int32_t s_Ended = 0;
    void OnSingletonDestroy() override { ++s_Ended; }
};
TEST(CommonSingleton, TheFirstOneStays) {
    Ref<Only> first = SceneObject::Create("first")->Add<Only>();
    Ref<SceneObject> second = SceneObject::Create("second");
    // Awake() finds the first instance and destroys the new object, whose end is not counted in
    // s_Ended.
    second->Add<Only>();
    EXPECT_FALSE(second);
    EXPECT_EQ(Only::Instance(), first);
    first->Owner()->Destroy();
    EXPECT_EQ(Only::Instance(), nullptr);
    EXPECT_EQ(Only::s_Ended, 1);
    ScenePlayer::Reset();
}

struct Part {
    int32_t number = 0;
    std::string text;
    void each(auto&& f) { f("number, text", number, text); }
};
struct Whole {
    int64_t big = 0;
    double real = 0;
    bool flag = false;
    std::vector<Part> parts;
    void each(auto&& f) { f("big, real, flag, parts", big, real, flag, parts); }
};
TEST(CommonXml, WritesWhatItReads) {
    // -5000000000 needs 64 bits, and the text holds characters that XML must escape; a bare \r\n
    // would be read back as \n.
    Whole whole{-5'000'000'000, 0.1, true, {{1, "a < b & \"c\"\r\n d"}, {2, ""}}};
    std::string text = XmlUtil::ToXmlString(whole);
    auto read = XmlUtil::ImportFromString<Whole>(text);
    ASSERT_TRUE(read);
    EXPECT_EQ(XmlUtil::ToXmlString(*read), text);
    EXPECT_EQ(read->parts.at(0).text, whole.parts[0].text);
    LogCapture log;
    // The second has letters behind its digits, the third exceeds the 32-bit limit of 2147483647.
    // Each text logs once, and the missing file below makes four.
    for (const char* bad : {"", "<object><big>12x</big></object>",
                            "<object><parts><item><number>3000000000</number></item></parts></object>"})
        EXPECT_FALSE(XmlUtil::ImportFromString<Whole>(bad)) << bad;
    EXPECT_FALSE(XmlUtil::Import<Whole>("build/not there.xml"));
    EXPECT_EQ(log.Count(), 4);
}
}  // namespace
