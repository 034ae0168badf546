/*
 * Drives the card widgets, their skeleton effects and two kinds of colouring from outside, then
 * reads the elements, materials and members they leave behind. The fixture gives every test the
 * same small player, and each test binds the card it needs, sets an id or a reward, and checks
 * what is shown. Layouts, models and pictures arrive later than they are asked for, so a test
 * waits for readiness before it reads anything. Several tests set values too early, twice or after
 * release on purpose, since a card must bear any of these orders.
 */
#include <gtest/gtest.h>

#include "assets/ComAssetBundle.h"
#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerEquip.h"
#include "data/source/SampleData.h"
#include "engine/base/Codec.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/scene/ResourceStore.h"
#include "features/cards/MenuListStack.h"
#include "features/status/StatusWindows.h"
#include "presentation/AdvScreenColor.h"
#include "presentation/CardILayout.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardItemLayoutForm.h"
#include "presentation/CardLLayout.h"
#include "presentation/CardLLayoutForm.h"
#include "presentation/CardLSpineParent.h"
#include "presentation/CardWideItemLayout.h"
#include "presentation/SpineColorCorrection.h"
#include "presentation/TestModel.h"
#include "ui/GameUiObject.h"
#include "ui/GameUiSpine.h"
#include "ui/OverlaysFixture.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Status = CardILayout::eDispStatusType;
using eState = UiButtonTypes::eState;
// No unit and no piece below has the id 5, so an id cut to 32 bits finds nothing and the test that
// uses it fails.
constexpr int64_t BIG = (int64_t{1} << 33) + 5;  // what 32 bits would take for 5

// The sample content with its layouts, and a few cards and pieces of a player.
struct CardFaces : Overlays {
    void SetUp() override {
        Overlays::SetUp();
        // Ids and master numbers differ for the records with BIG: piece BIG is equip 30 and unit
        // BIG is character 18. A card that mixes up the two kinds of number therefore can't pass
        // by luck.
        GameUser::SetEquipParamAccess(std::vector{Piece(7, 4), Piece(BIG, 30)});
        GameUser::SetParamCharaAccess(std::vector{Unit(1, 1, 20), Unit(BIG, 18, 101), Unit(3, 2, 30)});
    }
    void TearDown() override {
        GameUser::Clear();
        Overlays::TearDown();
    }
    // Each piece is level 3, a favourite and worn by unit BIG, which is what the tests of marks
    // and of "Lv.3" rely on.
    static UserEquipList Piece(int64_t id, int32_t master) {
        UserEquipList piece;
        piece.userEquipId = id, piece.equipId = master, piece.level = 3, piece.favorite = 1,
        piece.userCharacterId = BIG;
        return piece;
    }
    // The awakening of 2 matters to the expected HP and to the check that the tower leaves the
    // record alone.
    static UserCharaList Unit(int64_t id, int32_t master, int32_t level) {
        UserCharaList unit;
        unit.userCharaId = id, unit.mCharaId = master, unit.level = level, unit.awaken = 2, unit.favorite = 1;
        unit.equipId1.userEquipId = 7;
        return unit;
    }
    template <class Card>
    static Ptr<Card> Bound() {
        auto card = New<Card>();
        card->SetLayout();
        // EXPECT and not ASSERT, because a fatal assertion of gtest needs a function that returns
        // void. If the wait fails, the test goes on with a card that isn't ready.
        EXPECT_TRUE(Wait([&] { return card->GetIsReadyLayout(); }));
        return card;
    }
    static std::string Text(GameUiObject* element, int32_t number) { return element->GetText(number)->Text(); }
    static bool Shows(GameUiObject* element, const std::string& image) { return element->GetLayerDisp(image, false); }
    // Sets the state straight on the button, so no pointer has to be moved over the card.
    static void Press(GameUiObject* element, eState state) { element->GetButton(eUiBtnType::Btn00)->SetState(state); }
};

TEST_F(CardFaces, WriteTheStatusLine) {
    auto card = Bound<CardILayout>();
    card->SetUnitDbid(BIG);
    // The line is expected in text 0 and the stat in text 1. The status icon must be on exactly
    // when there is a stat, which holds for HP alone; PANEL_OPEN empties both texts.
    struct {
        Status type;
        std::string line, stat;
    } cases[] = {
        {Status::LEVEL, "101/101", ""},
        {Status::NAME, "龍ヶ峰 嵐", ""},
        {Status::HP, "", ToText(GameParam::GetCharaFromDataId(18)->GetParamAddLevel(ParamChara::HP, 101, 2, 0))},
        {Status::PANEL_OPEN, "", ""}};
    for (auto& row : cases) {
        card->SetDispType(row.type);
        EXPECT_EQ(Text(card->RootLayout(), 0), row.line) << row.type;
        EXPECT_EQ(Text(card->RootLayout(), 1), row.stat) << row.type;
        EXPECT_EQ(Shows(card->RootLayout(), "img_c_parts_ico_status"), !row.stat.empty()) << row.type;
    }
    // Six characters still fit. The seventh is replaced by an ellipsis, so the limit counts
    // characters and not bytes: each of these takes three bytes in UTF-8.
    GameParam::GetCharaFromDataId(18)->GetPerson()->SetFullName("一二三四五六");
    card->SetDispType(Status::NAME);
    EXPECT_EQ(Text(card->RootLayout(), 0), "一二三四五六");
    GameParam::GetCharaFromDataId(18)->GetPerson()->SetFullName("一二三四五六七");
    // The type is NAME already; SetInfo has to write the line again from the changed name.
    card->SetInfo(Status::NAME);
    EXPECT_EQ(Text(card->RootLayout(), 0), "一二三四五六…");
    card->ReleaseLayout();
}

// A list of the tower event shows its characters stronger; the player's own record keeps what it says.
TEST_F(CardFaces, ShowTowerBoostWithoutWritingIt) {
    // One event record with default values, which the next line gives to character 1.
    GameUser::SetUserEventCharaList(std::make_shared<std::vector<EventCharaList>>(1));
    GameUser::UserEventCharaList()->front().mCharaId = 1;
    // Nothing tells the card itself about the tower. It has to learn of it from the list added
    // here.
    const auto list = New<MenuListStack::sListArgument>(CardList{.fromTower = true});
    MenuListStack::m_Lists.Add(list);
    auto card = Bound<CardILayout>();
    card->SetUnitDbid(1);
    card->SetDispType(Status::LEVEL);
    // The level stands inside markup, so the search is for the number between two tags. 100 is the
    // boosted level, against 20 in the player's record.
    EXPECT_NE(Text(card->RootLayout(), 0).find(">100<"), std::string::npos) << Text(card->RootLayout(), 0);
    // Read after the card has drawn: had the boost been written into the shared record, level and
    // awakening would no longer be 20 and 2.
    auto& owner = *GameUser::GetOwnerCharaFromDbId(1)->POwnerChara();
    EXPECT_EQ(owner.Level(), 20);
    EXPECT_EQ(owner.CharaList()->awaken, 2);
    card->ReleaseLayout();
}

TEST_F(CardFaces, DrawWhoIsThere) {
    auto card = Bound<CardILayout>();
    GameUiObject* face = card->RootLayout();
    card->SetInfoDispFlag(true);
    card->SetUnitDbid(BIG);
    EXPECT_EQ(card->m_UnitId, 18);
    // Character 18 gets the one rarity image and not the other, so both are checked to show that
    // they exclude each other.
    EXPECT_TRUE(Shows(face, "img_c_parts_rare_class_vez"));
    EXPECT_FALSE(Shows(face, "img_c_parts_rare_class"));
    EXPECT_TRUE(Shows(face, "img_mw_list_lock"));
    card->SetUnitId(2);  // an owned unit wins
    EXPECT_EQ(card->m_UnitId, 18);
    // No unit has the id 99. The card must drop character 18 altogether, its number, marks and
    // picture, and not keep the last face.
    card->SetUnitDbid(99);
    EXPECT_EQ(card->m_UnitId, -1);
    for (auto* image : {"img_c_parts_rare_class_vez", "img_mw_list_lock", "res_card_i"})
        EXPECT_FALSE(Shows(face, image));
    // Cleared first, so that the check below can only fail through SetUnitId(0). Nobody is a valid
    // choice and must not be reported as master data that failed to load.
    GameParam::SetFailLoadCharaData(false);
    card->SetUnitId(0);  // nobody
    EXPECT_FALSE(Shows(face, "res_card_i"));
    EXPECT_FALSE(GameParam::FailLoadCharaData());
    // Without a unit the status is refused and stays at -1.
    card->SetExSkillStatus(3);
    EXPECT_EQ(card->m_ExSkillStatus, -1);
    card->ReleaseLayout();
    // A second release and a picture set after it have nothing left to work on. The test only asks
    // that they do no harm.
    card->ReleaseLayout();
    card->SetPicture();

    // The same calls in the opposite order: flag, type and unit come before there is a layout.
    // They must be kept and written once it arrives, even though the callback draws the picture in
    // the middle of the start.
    auto early = New<CardILayout>();
    early->SetInfoDispFlag(true);
    early->SetDispType(Status::LEVEL);
    early->SetUnitDbid(BIG);
    early->SetCallbackInitLayout([](CardILayout* started) { started->SetPicture(); });
    early->SetLayout();
    ASSERT_TRUE(Wait([&] { return early->GetIsReadyLayout(); }));
    EXPECT_TRUE(Shows(early->RootLayout(), "img_mw_list_lock"));
    EXPECT_EQ(Text(early->RootLayout(), 0), "101/101");
    early->ReleaseLayout();
}

TEST_F(CardFaces, OpenTheStatusWhenHeldLongEnough) {
    auto card = Bound<CardILayout>();
    // Holding opens the status only for a card that was told to allow it.
    card->SetTouchCharaStatusOpen(true);
    card->SetUnitDbid(BIG);
    Press(card->RootLayout(), eState::Down);
    Run(1);
    // The time held is run in DownIdle. After 18 steps the menu must still be closed and after 6
    // more, 24 in all, open, so the threshold lies in between.
    Press(card->RootLayout(), eState::DownIdle);
    Run(18);
    EXPECT_FALSE(MenuMan::FindStackType<MenuUnitStack>());
    Run(6);
    EXPECT_TRUE(MenuMan::FindStackType<MenuUnitStack>());
    // Opening also lets go of the button, so the hold doesn't go on beneath the new menu.
    EXPECT_EQ(card->RootLayout()->GetButton(eUiBtnType::Btn00)->State(), eState::OffIdle);
    card->ReleaseLayout();
}

// The marks are there however early the piece was set, and its id keeps all its bits.
TEST_F(CardFaces, ItemsKeepTheirMarks) {
    auto card = New<CardItemLayout>();
    card->SetLayout();
    // Set between SetLayout and the wait, while the layout may still be loading.
    card->SetEquipId(BIG);
    ASSERT_TRUE(Wait([&] { return card->GetIsReadyLayout(); }));
    GameUiObject* face = card->RootLayout();
    for (auto* mark : {"img_mw_list_lock", "img_c_parts_equ", "img_c_parts_ico_eq"})
        EXPECT_TRUE(Shows(face, mark)) << mark;
    // 0 is an empty slot: the element stays active but shows neither picture nor mark. -1, further
    // down, hides the element as a whole, and a reward set after either must bring back what was
    // hidden.
    card->SetEquipId(0);
    EXPECT_TRUE(face->GetActive());
    EXPECT_FALSE(Shows(face, "img_c_parts_equ") || Shows(face, "res_item"));
    card->SetRewardItem(eRewardKind::MEDAL, 0);
    EXPECT_TRUE(Shows(face, "res_item")) << "no empty slot any more";
    card->SetEquipId(-1);
    EXPECT_FALSE(face->GetActive());
    // The id is 0 here, so the item number 6 must come from the kind of reward.
    card->SetRewardItem(eRewardKind::TOKU, 0);
    EXPECT_EQ(card->GetItemId(), 6);
    EXPECT_TRUE(face->GetActive());

    // A form doesn't make its element but is handed one, and must draw the same marks on it as the
    // card does.
    auto form = New<CardItemLayoutForm>();
    form->SetLayout(GameUiObject::Create(CardItemLayout::LAYOUT_PATH, GameUiObject::eCanvasType::NONE));
    form->SetEquipDbId(BIG);
    ASSERT_TRUE(Wait([&] { return form->GetIsReadyLayout(); }));
    EXPECT_TRUE(Shows(form->RootLayout(), "img_c_parts_equ"));
    EXPECT_EQ(Text(form->RootLayout(), 1), "Lv.3");
    // Kept before Destroy, since the element outlives the form and is released here by the test.
    Ptr<GameUiObject> element = form->m_RootLayout;
    form->Destroy();
    element->SetRelease();
    card->ReleaseLayout();
}

TEST_F(CardFaces, PlatesHaveEmblemsOfTheirOwn) {
    // Turns item 3 of the master data into a plate before either card reads it.
    ParamItem& item = *GameParam::GetItemFromDataId(3);
    item.SetParam(ParamItem::TYPE, eItemKind::EVENT_PLATE);
    item.SetParam(ParamItem::EFFICACY2, 0);
    item.SetParam(ParamItem::EFFICACY3, 2);
    auto card = New<CardWideItemLayout>();
    card->InitLayout();
    auto form = New<CardWideItemLayoutForm>();
    auto element = GameUiObject::Create(CardWideItemLayout::LAYOUT_PATH, GameUiObject::eCanvasType::NONE);
    form->InitLayout(element);
    ASSERT_TRUE(Wait([&] { return card->GetIsReadyLayout() && form->m_IsReadyLayout; }));
    // Card and form get the same reward, so the different results below come from their layouts
    // alone.
    card->SetRewardItem(eRewardKind::ITEM, 3);
    form->SetRewardItem(eRewardKind::ITEM, 3);
    EXPECT_TRUE(card->RootLayout()->GetLayerDisp("sub_res_card_item_img_res_plate_rank"));
    EXPECT_FALSE(element->GetLayerDisp("sub_res_card_item_img_res_plate_rank"));  // without a rim none
    // Unlike the empty equip slot of the smaller card, an item number of 0 hides the wide card
    // entirely.
    card->SetRewardItem(eRewardKind::ITEM, 0);
    EXPECT_FALSE(card->RootLayout()->GetActive());
    form->Destroy();
    element->SetRelease();
    card->ReleaseLayout();
}

// --- Large cards

TEST_F(CardFaces, GiveTheirPlaceBackOnce) {
    auto res = New<CardLLayoutRes>();
    // The shared resource must be set up, enabled and ready before a form can take its layout from
    // it.
    res->Setup(CardLLayout::LAYOUT_PATH, 2, 1);
    res->SetEnable(true);
    ASSERT_TRUE(Wait([&] { return res->IsReady(); }));
    auto form = New<CardLLayoutForm>();
    // The 7 is the form's index, read back below as m_Index.
    form->SetLayout(res, 0, 7);
    form->SetUnitDbid(BIG);
    form->SetActiveFlg(true);
    ASSERT_TRUE(Wait([&] { return form->m_SpineIsReady; }));
    EXPECT_EQ(form->m_UnitId, 18);
    EXPECT_EQ(form->m_Index, 7);
    auto places = RenderTextureMan::Instance();
    // Counts the active quads with this name below the texture manager. One is on for each place
    // in use, so the count tells how many places are taken.
    auto shown = [&] {
        auto quads = places->Owner()->Children();
        return std::ranges::count_if(quads,
                                     [](auto& quad) { return quad->Name() == "StencilClear" && quad->ActiveSelf(); });
    };
    EXPECT_EQ(shown(), 1);
    form->Destroy();
    EXPECT_EQ(shown(), 0);
    // The count goes 1, 0 and back to 1. The second Destroy must not give the place back again, or
    // it would switch off the quad of the card that has taken it meanwhile, and the count would
    // end at 0.
    places->EnableDrawRect(RenderTextureMan::TYPE::CARD_SMALL1);  // another card takes it
    form->Destroy();
    res->Destroy();
    EXPECT_EQ(shown(), 1);
}

// A character's own background is shown, and one that arrives for an earlier character is not.
TEST_F(CardFaces, StandBeforeTheRightBackground) {
    // The list has a line of name, MD5 and size for each bundle. Both values are worked out from
    // the very bytes that are served, so the downloads match their entries.
    std::string list;
    for (auto [name, color] :
         {std::pair("res_card_l_1300018_bg_set", Color32(9, 0, 0)), {"res_card_l_030000_bg_set", Color32(0, 9, 0)}}) {
        auto picture = Picture(color);
        auto bundle = AssetBundle::Pack({{std::string(name) + ".set", picture}});
        Serve(std::string("And/") + name, bundle);
        list += std::string(name) + "," + ToHex(Md5(bundle)) + "," + ToText(int64_t(bundle.size())) + "\n";
    }
    Serve("And/asset_list.csv", list);
    // Comes after Serve, because the list is fetched here and the card finds its backgrounds
    // through it.
    ASSERT_TRUE(Wait([] { return ComAssetBundle::GetAssetBundleList(true); }));
    auto card = New<CardLLayout>();
    card->SetLayout(GameUiObject::Create(CardLLayout::LAYOUT_PATH, GameUiObject::eCanvasType::UI), 0,
                    RenderTextureMan::TYPE::CARD_LARGE);
    ASSERT_TRUE(Wait([&] { return card->RootLayout()->ChkInitLayout(); }));
    // Empty until the background object, its image and its texture are all there, so it can be
    // asked at any stage of loading.
    auto shown = [&] {
        auto* image = card->m_Effect->CardBg() ? card->m_Effect->CardBg()->Get<RawImageEx>() : nullptr;
        return image && image->Texture() ? image->Texture()->m_Name : std::string();
    };
    card->SetUnitId(18);
    card->SetPicture();
    ASSERT_TRUE(Wait([&] { return !shown().empty(); }));
    // Remembered as the name of 18's background; any other name later means that it was replaced.
    const std::string own = shown();
    EXPECT_TRUE(card->m_Effect->CardBg()->ActiveSelf());
    // Asks for 18 and at once for 2, so that a background for 18 may come in when it is no longer
    // wanted. The name in text 2 must change without waiting for any picture.
    card->SetUnitId(18);
    card->SetUnitId(2);
    EXPECT_EQ(Text(card->RootLayout(), 2), GameParam::GetCharaFromDataId(2)->GetFullName());
    ASSERT_TRUE(Wait([&] { return !shown().empty() && shown() != own; }));
    // Gives a late background time to arrive. Without these steps the check would pass before it
    // could overwrite the right one.
    Run(10);
    EXPECT_NE(shown(), own);
    card->SetUnitId(18);
    // The wish to hide has to be remembered and applied to the model when it comes.
    card->ShowModel(false);  // before it has come
    ASSERT_TRUE(Wait([&] { return card->SpineIsReady(); }));
    EXPECT_FALSE(card->GetSpine()->GetModSpineGameObject()->ActiveSelf());
    GameParam::GetCharaFromDataId(2)->SetParam(ParamChara::TYPE, 9);  // no such attribute
    card->SetPicture();
    // Released straight after a picture was asked for. Whatever arrives during the next steps must
    // not make the card ready again.
    card->ReleaseLayout();
    Run(10);
    EXPECT_FALSE(card->IsReady());
}

// Masks and moving points follow the bones and slots that a look names.
TEST_F(CardFaces, FollowTheSkeleton) {
    // Models with this ending are built from their name alone, so the file in the bundle can be
    // empty.
    ResourceStore::AddMaker(".testmodel", [](const std::string& name, ByteView) { return MakeTestModel(name); });
    ServeBundle("spn1300018_set", {{"spn1300018.testmodel", {}}});
    using Slot = RenderTextureMan::TYPE;
    auto spine = New<GameUiSpine>(Slot::CARD_LARGE);
    spine->InitModelStartAssetbundle("spn1300018", "spn1300018_set");
    // ContMain moves the loading on and has to run in every round; the comma makes Wait look at
    // IsReady only.
    ASSERT_TRUE(Wait([&] { return spine->ContMain(), spine->IsReady(); }));
    // Built without an owner, so the parent, the follower and the settings are put in by hand
    // below.
    CardLEffect effect(nullptr, Slot::CARD_LARGE);
    effect.m_CardEffectParent = SceneObject::Create("follows");
    auto* points = effect.m_CardEffectParent->Add<CardLSpineParent>();
    points->SetSpineObject(spine);
    ASSERT_TRUE(points->GetNode("arm"));
    // Names of bones are matched with their case.
    EXPECT_FALSE(points->GetNode("Arm"));

    using Look = CardSpineSetting;
    auto look = std::make_shared<Look>();
    const int32_t form = Look::FORM_TYPE::CARD, move = Look::MOVE_TYPE::BLEND0_TRANS, card = Look::MAT_TYPE::CARD;
    // The first entry starts from a bone the skeleton lacks and has to be passed over; the second
    // has all three points, from which the two mask vectors are made.
    look->mask_setting = {{form, {"none"}, {"root"}, {"root"}},
                          {form, {"root"}, {"root", 1, 0, 1, 0}, {"root", 0, 1, 0, 1}}};
    // A slot, a bone and a slot again; the true marks the slots. The different offsets, 2, 0.5 and
    // 9, tell which entry was used.
    look->move_setting = {
        {card, move, {"body", 2, 0, true}}, {card, move, {"root", 0.5f, 0}}, {card, move, {"body", 9, 0, true}}};
    effect.m_CardSetting = look;
    Material material;
    Vec4 bias = RenderTextureMan::Instance()->GetViewportRectBias(Slot::CARD_LARGE);
    float factor = effect.set_mask_param(material, "_Mask", form, bias);
    Vec4 across = material.GetVector("_MaskVec0"), up = material.GetVector("_MaskVec1");
    EXPECT_GT(across.x, 0);
    // The factor is 1 divided by the determinant of the two vectors. With (2, 0) and (0, 4), for
    // example, the determinant is 8 and the factor 0.125.
    EXPECT_NEAR(factor * (across.x * up.y - across.y * up.x), 1, 0.001f);
    // There is no entry for this form, so the factor is 1 and the first vector a plain default.
    EXPECT_EQ(effect.set_mask_param(material, "_Mask", Look::FORM_TYPE::BLEND0, bias), 1);
    EXPECT_EQ(material.GetVector("_MaskVec0"), (Vec4{1, 0, 1, 0}));

    // A bone that is there ends the search; without one the last slot counts.
    material.SetVector("_Point", {0, 0, 3, 4});
    effect.set_move_param(material, "_Point", card, move, bias);
    float byBone = material.GetVector("_Point").x;
    // Only the position is replaced; what the material held in w stays.
    EXPECT_EQ(material.GetVector("_Point").w, 4);
    // With the bone gone the offset goes from 0.5 to 9, which is 8.5 more, hence over 8 times
    // across.x. Had the first slot won, it would be 1.5 more and the check would fail.
    look->move_setting[1].pos.node_name = "none";
    effect.set_move_param(material, "_Point", card, move, bias);
    EXPECT_GT(material.GetVector("_Point").x, byBone + across.x * 8);
    // Setting a character without a look must also drop the one put in by hand above.
    effect.CardSpineSet(spine, 1300018);
    EXPECT_FALSE(effect.IsSet()) << "this character has no look of its own";
    spine->SetRelease();
}

TEST_F(CardFaces, MoveByTheClock) {
    using Kind = CardSpineSetting::CARD_TIME_TYPE;
    CardLEffect effect(nullptr, RenderTextureMan::TYPE::CARD_LARGE);
    // With the clock at 3 and speed 2, ONE_SHOT reaches 6 and is held at its end, 4. Speed -2
    // gives -6, held at 0.
    effect.shader_time = 3;
    EXPECT_FLOAT_EQ(effect.GetTime(Kind::ONE_SHOT, 0, 2, 4), 4);
    EXPECT_FLOAT_EQ(effect.GetTime(Kind::ONE_SHOT, 0, -2, 4), 0);
    // Takes the motion's time and not the clock: 0.5 * 2 = 1. Kind 7, next, gives the bare clock,
    // 3, with no speed applied.
    EXPECT_FLOAT_EQ(effect.GetTime(Kind::MOTION_TIME, 0.5f, 2, 0), 1);
    EXPECT_FLOAT_EQ(effect.GetTime(7, 0.5f, 2, 0), 3);
    // About 200 samples over 20 seconds, since RARE has to stay within 0 and 1 at every moment and
    // not just at chosen ones.
    for (effect.shader_time = 0; effect.shader_time < 20; effect.shader_time += 0.1f) {
        float rare = effect.GetTime(Kind::RARE, 0, 1, 0);
        EXPECT_TRUE(rare >= 0 && rare <= 1) << rare;
    }
    Vec4 red{1, 0, 0, 1}, blue{0, 0, 1, 1};
    effect.shader_time = 0;
    EXPECT_EQ(effect.GetBlendColor(CardSpineSetting::CARD_COL_TIME_TYPE::TIME_SIN, 0, 1, 0, red, blue), red);
    Vec4 bias = RenderTextureMan::Instance()->GetViewportRectBias(RenderTextureMan::TYPE::CARD_LARGE);
    // A point that lies at the offset of the viewport becomes the origin, while its depth of 4 is
    // passed on as it is.
    EXPECT_EQ(CardLEffect::ConvPos({bias.x, bias.y, 4}, bias), Vec3(0, 0, 4));

    // A glitter without length would divide by 0.
    auto look = std::make_shared<CardSpineSetting>();
    look->card_kira_param = CardKiraParam{.TimeLoop = 0, .PCTimeLoop = 0, .PCTaperTime = 0};
    effect.m_CardSetting = look;
    // CardUpdate writes into this material, so it must exist before the call.
    effect.m_BgMat = std::make_shared<Material>(CardLEffect::BG_SHADER);
    effect.CardUpdate();
    // Exact values are compared, which also catches a division by 0: a NaN is equal to nothing.
    EXPECT_EQ(effect.m_BgMat->GetVector("_Slope"), (Vec4{-1, -1, 0, 0}));
    EXPECT_EQ(effect.m_BgMat->GetVector("_MaskCmn"), (Vec4{1, 1, 1, 0}));
}

// --- Colours

TEST_F(CardFaces, ModelsAreGradedOneByOne) {
    using Animator = SpineColorCorrectionAnimator;
    auto* model = MakeTestModel("graded");
    auto *one = model->Clone(), *other = model->Clone();
    one->SetActive(true), other->SetActive(true);
    // The material a renderer really draws with: its own copy if it has one, else the one it
    // shares with the other clones.
    auto material = [](SceneObject* of) {
        auto* renderer = of->Get<SkelRenderer>();
        MaterialPtr shared = renderer->m_SharedMaterials.at(0), own = renderer->m_OwnMaterial[shared.get()];
        return own ? own : shared;
    };
    auto* animator = Animator::Create(one);
    // Even a change that takes no time passes through BaseIn for one step before it is BaseOn.
    animator->SetColor(Animator::eCorrection::DepthNightWarm, 0);
    Run(1);
    EXPECT_EQ(animator->m_Mode, Animator::eMode::BaseIn);
    Run(1);
    EXPECT_EQ(animator->m_Mode, Animator::eMode::BaseOn);
    // Grading swaps the shader on a copy for this clone. Had it changed the shared material, the
    // other clone would be graded too.
    EXPECT_TRUE(material(one)->ShaderName().ends_with(" CC"));
    EXPECT_FALSE(material(other)->ShaderName().ends_with(" CC"));
    animator->SetBlink(Animator::eCorrection::EffAbnormal, 1);
    Run(16);
    EXPECT_NEAR(material(one)->GetFloat("_LerpT"), 1, 0.1f);
    // Blinking lies on top of the base colour, so ending it leads back to BaseOn; only ClearColor
    // leads to Off.
    animator->ClearBlink(0.5f);
    Run(20);
    EXPECT_EQ(animator->m_Mode, Animator::eMode::BaseOn);
    animator->ClearColor(0.5f);
    Run(20);
    EXPECT_EQ(animator->m_Mode, Animator::eMode::Off);
    auto before = material(other)->ShaderName();
    // Max must be refused and leave the shader untouched.
    SpineColorCorrectionManager::SetCorrection(other, Animator::eCorrection::Max);
    EXPECT_EQ(material(other)->ShaderName(), before);
    one->Destroy(), other->Destroy();
}

TEST_F(CardFaces, ALayerTakesOnlyItsOwnValues) {
    auto* parent = SceneObject::CreateRect("parent");
    // The flag decides which material a layer gets: true makes the one for colours, false the one
    // for the mosaic.
    auto *colours = new AdvScreenColor(parent, true, -1), *squares = new AdvScreenColor(parent, false, 3);
    // These keep both objects alive after Destroy, so that their members can still be read.
    Ptr<AdvScreenColor> first(colours), second(squares);
    colours->SetColor0Rate(0.5f);
    squares->SetColor0Rate(0.5f);
    ASSERT_TRUE(colours->m_MatColChange && squares->m_MatMosaic);
    EXPECT_EQ(colours->m_MatColChange->GetFloat("_Rate"), 0.5f);
    // The same call must not reach the mosaic: its rate stays 0 and its screen hidden.
    EXPECT_EQ(squares->m_MatMosaic->GetFloat("_Rate"), 0);
    EXPECT_FALSE(squares->m_Screen->ActiveSelf());
    colours->Destroy();
    EXPECT_FALSE(colours->m_Screen);
    // The screen is gone by now, so setting a mode has to manage without it.
    colours->SetMode(2);
    parent->Destroy();
}
}  // namespace
