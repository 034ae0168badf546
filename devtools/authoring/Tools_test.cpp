/*
 * Tests the developer tools without their scenes: objects are made by hand, Frame() lets them run,
 * and their public state or the files they wrote are compared. Calls such as UpdateSpine and Show
 * take effect over the following frames, so the number and place of the Frame() calls belong to
 * the tests. The table and menu tests need no frames, as they check plain functions and values.
 */
#include <filesystem>

#include "devtools/authoring/CardSetting.h"
#include "devtools/authoring/DebugColorCorrectionBG.h"
#include "devtools/authoring/SearchableDropdown.h"
#include "devtools/authoring/SpineSettingControl.h"
#include "devtools/menus/DebugMenu.h"
#include "devtools/tests/ModelTestScenes.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/render/Camera.h"
#include "framework/sys/SystemManager.h"
#include "presentation/CardLEffect.h"
#include "scenes/SceneTest.h"

namespace {
struct Tools : SceneTest {
    Tools() : SceneTest(testing::TempDir() + "tools") {}
};

TEST_F(Tools, AFigureSPlacesAndEffectsAreKept) {
    const std::string stem = Folders().persistent + "/figure";
    // The tool derives the paths of picture, skeleton and both tables from one stem, so the figure
    // is copied to where the tables are written.
    for (const char* ending : {".png", ".json"})
        ASSERT_TRUE(WriteFile(stem + ending, ReadFile(Content() + "/people/1300001" + ending).ValueOr({})));
    // The talk row stops after three of six columns. Saving below completes it with 1, 0, 1.
    ASSERT_TRUE(WriteFile(stem + ".csv", "talk,1.5,2\nnowhere,9,9\n"));
    // The second line break ends an empty line, which still counts as an entry; hence two effects
    // are expected. The "x" in a column between numbers must come through saving unchanged.
    ASSERT_TRUE(WriteFile(stem + "_eff.csv",
                          "ef_heart,Head_01,card,10_joy,bone,0.1,0,x,loop,1,0,compliance,1,0,0,spine_rot\n\n"));

    auto* tool = SceneObject::Create("Tool")->Add<SpineSettingControl>();
    Frame();
    // No file has this name, so the tool must report the picture's path and go back to choosing a
    // file.
    tool->UpdateSpine(stem + "?", "", "");
    Frame();
    EXPECT_EQ(tool->ErrorText(), "File Read Error : " + stem + "?.png");
    EXPECT_EQ(tool->Mode(), SpineSettingControl::eMODE::FILESELECT);
    tool->UpdateSpine(stem, "00_nml", "10_joy");
    Frame();
    ASSERT_EQ(tool->Mode(), SpineSettingControl::eMODE::SPINE_SETTING) << tool->ErrorText();
    EXPECT_TRUE(tool->GetSpineBone("Head_01"));
    EXPECT_GT(tool->GetSpineMotionTime(), 0);
    ASSERT_EQ(tool->SpineEffectDataList().size(), 2u);
    EXPECT_TRUE(tool->SpineEffectDataList()[0].loop);

    EXPECT_TRUE(tool->SaveSetting());
    const std::string places = ReadTextFile(stem + ".csv").ValueOr("");
    // The table read above had no base_face row, so saving writes places that were not in the
    // file, with their default values.
    EXPECT_TRUE(places.starts_with("base_face,0,0,1,0,1\n")) << places;
    EXPECT_NE(places.find("\ntalk,1.5,2,1,0,1\n"), std::string::npos) << places;
    // Rows come back longer than they were read, with the later columns filled by defaults. The
    // empty line has turned into a full row of defaults.
    EXPECT_EQ(ReadTextFile(stem + "_eff.csv").ValueOr(""),
              "ef_heart,Head_01,card,10_joy,bone,0.1,0,x,loop,1,0,compliance,1,0,0,spine_rot,normal,,,,0,\n"
              ",,,,bone,0,0,0,oneshot,1,0,situ,1,0,0,normal,normal,,,,0,\n");

    // A file that is there and cannot be read is not written over.
    const std::filesystem::path effects = stem + "_eff.csv";
    std::filesystem::remove(effects);
    // On Linux this file exists and can be opened, but reading from its start fails because
    // nothing is mapped at address 0. Unlike missing permissions, this also works for a test run
    // as root.
    std::filesystem::create_symlink("/proc/self/mem", effects);
    tool->UpdateSpine(stem, "", "");
    Frame();
    EXPECT_EQ(tool->ErrorText(), "File Read Error : " + effects.string());
    EXPECT_TRUE(tool->SaveSetting());
    // Still being a link shows that the save neither replaced nor removed the file, although
    // SaveSetting returned true.
    EXPECT_TRUE(std::filesystem::is_symlink(effects));

    // Names between the dots are compared whole: 10_joy is in the list, while 10 is just the
    // beginning of both entries.
    EXPECT_FALSE(SpineSettingControl::IsEnableCreate("10_atk.10_joy", "10_joy"));
    EXPECT_TRUE(SpineSettingControl::IsEnableCreate("10_atk.10_joy", "10"));
}

TEST_F(Tools, ACardWithoutALookGlittersAsUsual) {
    SystemManager::Create();
    CardLEffect::Prepare();
    // The current setting has the same name as the card's object below. No card_setting is
    // assigned, so the values expected after one frame are those for a card without a look.
    SceneObject::Create(SpineSettingControl::NAME)->Add<SpineSettingControl>()->SetCurrentSetting("card");
    auto* card = SceneObject::Create("card")->Add<CardSetting>();
    card->mat_bg = std::make_shared<Material>(CardLook::BG_SHADER, "ground");
    Frame();
    EXPECT_EQ(card->mat_bg->GetVector("_MaskCmn").x, 1);
    EXPECT_EQ(card->mat_bg->GetVector("_Slope").x, -1);
}

TEST_F(Tools, GradingsAreATableOfTheGame) {
    using Tool = DebugColorCorrectionBG;
    const Bytes bytes = Tool::Write({{300, 3}, {100, 1}});
    // Little-endian 32-bit numbers: first how many follow (4), then pairs sorted by key, although
    // the input had 300 first. 300 is written as 44, 1 because 44 + 1 * 256 = 300.
    EXPECT_EQ(bytes, (Bytes{4, 0, 0, 0, 100, 0, 0, 0, 1, 0, 0, 0, 44, 1, 0, 0, 3, 0, 0, 0}));
    int32_t count = 0;
    EXPECT_EQ(Tool::Read(bytes, count), (Tool::Table{{100, 1}, {300, 3}}));
    // Counts single numbers, not pairs: two rows make 4.
    EXPECT_EQ(count, 4);
    // One byte short of the 20 that the count demands.
    EXPECT_THROW(Tool::Read(ByteView(bytes).first(19), count), FormatError);
    // The length is right here, but the key 1 occurs twice, which is refused as well.
    EXPECT_THROW(Tool::Read(Bytes{4, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 2, 0, 0, 0}, count), FormatError);
    // A count of 1 leaves room for no whole pair, so the result is an empty table and no error,
    // even with nothing behind the count.
    EXPECT_TRUE(Tool::Read(Bytes{1, 0, 0, 0}, count).empty());
}

TEST_F(Tools, TheStageIsSeenFromItsCircle) {
    SystemManager::Create();
    auto* object = SceneObject::Create("StageCamera");
    object->Add<Camera>();
    object->Add<StageTestScene>();
    for (int32_t i = 0; i < 4; ++i) Frame();
    const Vec3 at = object->LocalPosition();
    EXPECT_NEAR(at.x, 1.233f, 0.001f);
    EXPECT_NEAR(at.y, 0.552f, 0.001f);
    EXPECT_NEAR(at.z, 2.882f, 0.001f);
}

TEST_F(Tools, ADropDownShowsWhatFits) {
    SearchableDropdown::AddTemplates();
    auto* canvas = SceneObject::CreateRect("Canvas");
    canvas->Add<Canvas>();
    auto* object = SceneObject::CreateRect("Dropdown", canvas);
    auto* dropdown = object->Add<SearchableDropdown>();
    dropdown->m_Options = {"Gamma", "Mango", "map"};
    dropdown->Show();
    for (int32_t i = 0; i < 3; ++i) Frame();
    ASSERT_TRUE(dropdown->SearchInputField);
    const auto shown = [&] {
        std::string all;
        // Filtered items stay in DropdownItemList and are merely inactive, so the list has to be
        // walked with ActiveSelf.
        for (auto& item : dropdown->DropdownItemList)
            if (item.object->ActiveSelf()) all += item.caption + " ";
        return all;
    };
    dropdown->SearchInputField->m_OnEndEdit.Call(" ma ");
    // Blanks around the text are dropped and case matters: "ma" is in Gamma and map, but Mango has
    // a capital M.
    EXPECT_EQ(shown(), "Gamma map ");
    // Text of blanks alone counts as no filter.
    dropdown->SearchInputField->m_OnEndEdit.Call("  ");
    EXPECT_EQ(shown(), "Gamma Mango map ");
    dropdown->Hide();
    EXPECT_TRUE(dropdown->DropdownItemList.empty());
    EXPECT_FALSE(dropdown->SearchInputField);
}

TEST(DebugMenu, GrowsWithItsScenes) {
    DebugMenu menu;
    EXPECT_EQ(menu.GetNextSceneName(), "");
    EXPECT_EQ(menu.mViewRect.height, 270);
    menu.Add("A scene", "Scene");
    // The first scene adds 110 to the height of the empty menu.
    EXPECT_EQ(menu.mViewRect.height, 380);
}
}  // namespace
