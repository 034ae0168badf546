/*
 * Samples for touches, glyph pictures, the keyboard panel, layout scripts, emoji texts and moving
 * pictures. The two sprite scenes open a new frame on their SpriteScreen in each update and add
 * again whatever is to be seen. The keyboard scene hands its text to a shared panel and gets the
 * answer through a callback. The layout scripts run as tasks that wait frame by frame, and test
 * their references again after a wait, because a view can vanish in between.
 */
#include "devtools/samples/InputSamples.h"

#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/device/Controllers.h"
#include "engine/scene/ResourceStore.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/WyxSprite.h"
#include "game/GameUpdate.h"
#include "ui/ComKeyboard.h"
#include "ui/InputManager.h"

// --- Touches

void SampleInput::DoAwake() {
    constexpr Color COLORS[COUNT] = {{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}, {1, 0.92156863f, 0.015686275f, 1},
                                     {1, 0, 1, 1}, {0, 1, 1, 1}};
    constexpr float SIZE = 128;
    m_Screen.emplace();
    PlaceGraphic<HitArea>("Ground", MakeCanvas(Owner()), {0, 0, 1334, 750});  // for play scripts
    for (int32_t i = 0; i < COUNT; ++i) {
        mSprite[i] = New<WyxSprite>();
        mSprite[i]->SetSize(SIZE, SIZE);
        mSprite[i]->SetCenter(0.5f, 0.5f);
        mSprite[i]->SetBaseColor(COLORS[i]);
    }
    // The last sprite is placed by its corner and not by its middle, so both kinds of placing can
    // be compared.
    mSprite[COUNT - 1]->SetCenter(0, 0);
}
void SampleInput::DoUpdateMain() {
    m_Screen->NextFrame();
    // Touches beyond the sixth are ignored, as there are no sprites for them.
    for (int32_t i = 0; i < std::min(InputManager::touchCount(), COUNT); ++i) {
        const auto* touch = InputManager::Instance()->GetTouchInfo(i);
        // The count and the details come from separate calls, so a touch without details is passed
        // over.
        if (!touch) continue;
        mSprite[i]->Update(touch->appPosition);
        m_Screen->Add(mSprite[i]);
    }
}
void SampleInput::DoOnGUI() {
    GuiRows rows({4, 4});
    const auto names = ConnectedControllers();
    ImmediateGui::Label(rows.Row(400, 26), "count : " + ToText(static_cast<int32_t>(names.size())));
    for (auto& name : names) ImmediateGui::Label(rows.Row(400, 26), name);
}

// --- Glyphs

void SampleImageFont::DoOnGUI() {
    // The button is evaluated first, so it stays visible after the font is loaded, while further
    // presses do nothing.
    if (!PercentGUI::Button({0, 0, 10, 10}, "Start") || mFontResource) return;
    mFontWriter = New<ImageFontRenderElementWriter>("test");
    const std::string folder = "Sample/ImageFont/FontTexGen/";
    const auto slices = ResourceStore::Load(folder + "FTG_UV").As<Bytes>();
    mFontResource = New<FontTexGenResource>();
    for (const char* page : {"FTG0", "FTG1"})
        mFontResource->AddTexture(ResourceStore::Load(folder + page).As<Texture>());
    // Without the slice file the pages are still set, but no slices are read.
    if (slices) mFontResource->ReadSliceData(ByteView(*slices).Text());
    mFontWriter->SetResource(mFontResource);
}
void SampleImageFont::DoUpdateMain() {
    constexpr const char* LINES[] = {
        "ABCDEFGHIJKLMNOPQRSTUVWXYZ", "0123456789", "abcdefghijklmnopqrstuvwxyz",     "ＡＢＣあいうえお許篝嘘篩ＤＥＦ",
        "あいうえお許篝嘘篩",         "篝篩熙鼡萬", "ＸＹＺあいうえお許篝嘘篩ＳＴＵ", "ABCDEFGHIJKLMNOPQRSTUVWXYZ"};
    m_Screen->NextFrame();
    // Comes after NextFrame, so the screen moves on even while there is no font.
    if (!mFontResource || !mFontWriter->resource) return;
    // The same writer is used in each frame, so without this the lines would pile up.
    mFontWriter->ClearText();
    float y = 0;
    // y grows before it is passed on: the first line lies at 50 and the eighth at 400.
    for (const char* line : LINES) mFontWriter->AddText(100, y += 50, line);
    m_Screen->Add(mFontWriter);
}

// --- The keyboard's panel

void SampleKeyboard::DoAwake() {
    ComUpdate::Create();
    GameUpdate::Create();
}
void SampleKeyboard::DoStart() { placeholder = ComKeyboard::Instance()->PlaceholderText(); }
void SampleKeyboard::OnDestroy() {
    MainSceneBase::OnDestroy();
    // GetInstance may give null, which is why it is used here and in DoOnGUI, where a missing
    // panel is no error.
    if (auto* panel = ComKeyboard::GetInstance()) panel->Owner()->Destroy();
}
void SampleKeyboard::Open() {
    auto* panel = ComKeyboard::Instance();
    // Set before the panel opens, so that an edit made in this scene shows up in it.
    panel->SetPlaceholderText(placeholder);
    panel->Open(
        GameUpdate::GetCanvasOver(), text, ComKeyboard::eHeaderType::NONE,
        Late(this, [this](const ComKeyboardEventArgs& e) { text = e.Canceled ? "キャンセルされました" : e.Text; }),
        ComKeyboard::TEXT_LENGTH_MAX, true);
}
void SampleKeyboard::DoOnGUI() {
    // While the panel is open nothing is drawn, so it can't be opened twice and the scene can't be
    // left from here.
    if (ComKeyboard::GetInstance() && ComKeyboard::GetInstance()->IsOpen()) return;
    if (PercentGUI::Button({0, 0, 20, 5}, "キーボードを開く")) Open();
    if (PercentGUI::Button({20, 0, 20, 5}, "戻る")) NextScene("Debug");
    PercentGUI::Label({0, 10, 15, 5}, "テキスト");
    PercentGUI::Label({20, 10, 30, 5}, text);
    PercentGUI::Label({0, 25, 15, 5}, "未入力時の文字列");
    placeholder = PercentGUI::TextField({20, 25, 30, 5}, placeholder);
}

// --- Scripts of layouts

bool TestButton2::InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) {
    const bool ready = TestButton::InitializeFromLayout(layout, uvMan);
    // The view may be missing from the layout. The result stays that of the base class, and
    // OnClick then does nothing.
    m_abs = As<AbsoluteLayout>(layout->FindViewByExId("sw_bot_01_mozi"));
    return ready;
}
void TestButton2::OnClick() {
    if (m_abs) StartTask(Play());
}
// Plays the "on" part, waits until it has ended, and then plays "decide". Starting both at once
// would cut the first one short.
Task TestButton2::Play() {
    m_abs->StartSiblingAnimGoStop("go_bot_on", "st_bot_on");
    while (m_abs && m_abs->IsPlaying()) co_await NextFrame();
    if (m_abs) m_abs->StartSiblingAnimGoStop("go_bot_decide", "st_bot_decide");
}

void TestAddView::Start() {
    LayoutUGUIAddView::Start();
    if (m_childObj) StartTask(Attach());
}
// The clone is activated first and then awaited, and it is added once its runtime is ready. A
// child without a runtime is cloned but not added.
Task TestAddView::Attach() {
    Ref<SceneObject> child = m_childObj->Clone();
    child->SetActive(true);
    Ref<LayoutUGUIRuntime> runtime = child->Get<LayoutUGUIRuntime>();
    while (runtime && !runtime->IsReady()) co_await NextFrame();
    if (runtime) AddView(child);
}

void SampleUIEmojiText::Start() {
    LogInfo("サンプル開始");
    // The codes in brackets are looked up in this data when a text is set, so it is registered at
    // the start.
    UIEmojiText::RegisterData(ResourceStore::Load(UIEmojiText::EMOJI_DATA_PATH).As<UIEmojiTextData>());
    LogInfo("絵文字データロード完了");
}
void SampleUIEmojiText::OnClickSetText() {
    if (!m_emojiText) return;
    // Mixes the cases on purpose: known codes, a code that isn't in the data, a bracket that isn't
    // closed, and codes next to rich text tags.
    m_emojiText->SetText(
        "絵文字[A]のサンプル[B]です\n"
        "文章内[C]に制御コード[D]を入れる事で\n"
        "絵文字[E]の表示ができます\n"
        "絵文字コードが辞書にない場合は[F]そのまま表示されます\n"
        "上の行で [F] となっている部分が辞書にない為そのまま表示されている部分です\n"
        "\n"
        "UITextの仕様上、文字の使用する画像を変える事は出来ませんので\n"
        "[0]実際には制御コード部分を全角スペースに差し替え[1]\n"
        "[2]全角スペース位置にImageとして絵文字を表示しています\n"
        "生成したImageはUIEmojiTextの子階層に登録されています[3]\n"
        "\n"
        "絵文字の画像はUIEmojiText内のFontSizeの大きさで表示されま[4]す\n"
        "\n"
        "[〇]絵文字のデータはReouces/UIEmojiText/UIEmojiTextDataに保管されています\n"
        "このデータに絵文字コードを[△]登録する事で、その文字が来た場合に[□]\n"
        "[×]指定したSpriteへ差し替える処理が実施されます[▽\n"
        "\n"
        "textプロパティ経由で値を設定した時のみ、絵文字への差し替え処理が働いています\n"
        "lineSpacingやfontSizeをリアルタイムに変更した場合は対応していません\n"
        "<color=red><size=50>絵文字[あ]</size>自身</color>に<color=blue>リッチテキスト</color>"
        "記述しても何も処理されません\n");
}

// --- Pictures that move

namespace {
void Shift(SceneObject* object, float by) { object->SetLocalPosition(object->LocalPosition() + Vec3{by, 0, 0}); }
}  // namespace

void TestUGUI::Start() { gameobject2 = ScenePlayer::Find("RawImage5"); }
void TestUGUI::Update() {
    constexpr int32_t TURN = 100;
    Shift(Owner(), 1);
    // The count is tested before it grows, so the very first update already changes the parent,
    // and after that one in 100 does.
    if (count++ % TURN != 0) return;
    parent = 1 - parent;
    // Saved and put back, so the picture keeps its place relative to its parent, whichever parent
    // that is.
    const Vec3 place = Owner()->LocalPosition();
    Owner()->SetParent(ScenePlayer::Find(parent ? "RawImageParent2" : "RawImageParent"));
    Owner()->SetLocalPosition(place);
    if (gameobject2) gameobject2->SetActive(parent == 0);
}
void TestUGUI::LateUpdate() {
    if (gameobject2) ImmediateGui::Label({10, 10, 150, 100}, ToText(gameobject2->Position().x));
}
void TestUGUI1::Update() { Shift(Owner(), -0.5f); }
