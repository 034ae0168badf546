/*
 * Developer scenes try out fetching, storing and showing data: raw files, message texts, web
 * pages, asset bundles, films and plain web requests. Buttons drawn in the GUI handlers start the
 * work, by creating a request or by setting a step, and later passes poll it until it has finished
 * or failed. A download gets a shared file object that the scene holds too, and the scene reads
 * the bytes, texture or bundle from there. The web view and the film player are reached through
 * shared instances, so the scenes that use them close or stop them on the way out.
 */
#include "devtools/samples/FileSamples.h"

#include "assets/ComAssetBundle.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamLoad.h"
#include "data/master/GameParamSpine.h"
#include "devtools/authoring/ToolScene.h"
#include "devtools/samples/DeveloperAddresses.h"
#include "devtools/samples/SampleFiles.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/render/Camera.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/layout/Layout.h"
#include "framework/util/MessageManager.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "scenes/GameWebView.h"
#include "ui/GameUiMoviePlayer.h"
#include "ui/UiMenuBase.h"

namespace {
using Gui = PercentGUI;
constexpr GuiStyle FAILURE{.textColor = {1, 0.6f, 0.5f, 1}, .wrap = true};
}  // namespace

// --- SampleFileSave

void SampleFileSave::DoAwake() { m_BinaryFilePath = SampleFiles::Address(m_BinaryFileName); }

// Turns bytes into rows of hex text for the two viewers of DoOnGUI. Input beyond MOST is cut off
// without a mark, and empty input gives an empty string.
std::string SampleFileSave::Dump(ByteView bytes) {
    constexpr size_t MOST = 256, LINE = 16;
    constexpr char DIGITS[] = "0123456789ABCDEF";
    std::string text;
    for (size_t i = 0; i < std::min(bytes.size(), MOST); ++i) {
        // The upper four bits pick the first digit and the lower four the second, so 0x3F reads
        // places 3 and 15 and adds "3F ".
        text += {DIGITS[bytes[i] >> 4], DIGITS[bytes[i] & 15], ' '};
        // The break comes after indices 15, 31 and so on, so a full dump of 256 bytes has 16
        // lines.
        if (i % LINE == LINE - 1) text += '\n';
    }
    return text;
}

void SampleFileSave::DoOnGUI() {
    if (Gui::Button({0, 2, 20, 5}, "File Download")) {
        // A fresh file object for each press takes the old bytes off the screen at once, and a
        // request still at work on the former object can't mix its data into the new one.
        m_BinaryDownloadFile = std::make_shared<BinaryDownloadFile>();
        m_DownloadReq = New<SampleFileSaveBinaryDownloadRequest>(m_BinaryDownloadFile, m_BinaryFilePath);
    }
    m_BinaryFilePath = Gui::TextArea({0, 7, 40, 6}, m_BinaryFilePath);
    // Bytes in the shared object are the sign that the download is through. A file of no bytes
    // therefore counts as not there, and the save button stays hidden.
    const bool there = m_BinaryDownloadFile && !m_BinaryDownloadFile->mBinaryData.empty();
    if (there && Gui::Button({40, 2, 20, 5}, "-> File Save (Storage)")) {
        const bool kept = GameAddress::ContWriteBinaryFile(m_BinaryFileName, m_BinaryDownloadFile->mBinaryData);
        m_Error = kept ? "" : m_BinaryFileName + " cannot be written";
    }
    if (Gui::Button({60, 2, 20, 5}, "File Load (Storage)")) {
        // The result replaces whatever was read before, so a failed read also removes the old
        // dump. The key is the name in the text area, the same one that saving uses.
        m_BinaryLoadData = GameAddress::ContReadBinaryFile(m_BinaryFileName);
        m_Error = m_BinaryLoadData ? "" : "there is no " + m_BinaryFileName;
    }
    m_BinaryFileName = Gui::TextArea({50, 7, 40, 6}, m_BinaryFileName);
    if (there) Gui::TextArea({0, 15, 40, 40}, Dump(m_BinaryDownloadFile->mBinaryData));
    if (m_BinaryLoadData) Gui::TextArea({50, 15, 40, 40}, Dump(*m_BinaryLoadData));
    Gui::Label({50, 58, 40, 6}, m_Error, FAILURE);
}

// --- SampleMessage

void SampleMessage::DoAwake() {
    m_MesDisp = New<ComMesDisp>();
    m_MessageFilePath = SampleFiles::Address("msg_common_jp.bytes");
}
void SampleMessage::DoUpdateMain() {
    // The order of the two tests matters. Without a bank the exchange isn't reached and the
    // request waits; with one it is cleared while it is read, so one press plays the text once.
    if (!m_MsgBank || !std::exchange(m_MesDispStartReq, false)) return;
    constexpr float FRAMES = 60;  // a second
    const TextArgs texts(m_AddText.begin(), m_AddText.end());
    // A higher speed gives a smaller value: 60 / 5 = 12 at the initial speed, 60 / 10 = 6 at twice
    // that. The speed must stay above zero, which the "<" button in DrawBank sees to.
    m_MesDisp->InitDispStart(m_MsgBank->GetMessageByIndexAdd(m_Index, texts),
                             FRAMES / static_cast<float>(m_MesDispSpeed));
}
// A step past either end lands on the opposite end, and the rest of the step is dropped. With 50
// rows, 3 - 10 = -7 gives 49, and 45 + 10 = 55 gives 0. There must be at least one row, since a
// negative index with none would come back as -1.
int32_t SampleMessage::WrapIndex(int32_t index, int32_t rows) {
    if (index < 0) index = rows - 1;
    return index >= rows ? 0 : index;
}

void SampleMessage::DoOnGUI() {
    if (Gui::Button({2, 2, 20, 5}, "Load Message File")) {
        m_BinaryDownloadFile = std::make_shared<BinaryDownloadFile>();
        m_SampleMessageDownloadRequest = New<SampleMessageDownloadRequest>(m_BinaryDownloadFile, m_MessageFilePath);
        // Lets the block below run once more, for the request that was just made.
        m_InitFg = false;
    }
    m_MessageFilePath = Gui::TextArea({2, 7, 50, 4}, m_MessageFilePath);
    if (!m_InitFg && m_SampleMessageDownloadRequest && m_SampleMessageDownloadRequest->DownloadFg()) {
        // Set before the data is parsed, so a file with a bad format is tried once and not again
        // on each pass.
        m_InitFg = true;
        m_Error.clear();
        try {
            // If this throws, the assignment doesn't happen, and the bank of an earlier load stays
            // in use beside the error text.
            m_MsgBank = MessageManager::Instance()->RegisterBank(BANK, m_BinaryDownloadFile->mBinaryData, true);
        } catch (const FormatError& error) {
            m_Error = error.what();
        }
    }
    // An empty bank isn't drawn, because WrapIndex needs a row to point at.
    if (m_MsgBank && m_MsgBank->count() > 0) DrawBank();
    Gui::Label({54, 7, 44, 6}, m_Error, FAILURE);
}
void SampleMessage::DrawBank() {
    const int32_t rows = m_MsgBank->count();
    Gui::Label({2, 12, 20, 4}, "Count : " + ToText(rows));
    constexpr struct {
        float x;
        const char* caption;
        int32_t by;
    } STEPS[] = {{2, "<<<", -100}, {7, "<<", -10}, {12, "<", -1}, {22, ">", 1}, {27, ">>", 10}, {32, ">>>", 100}};
    for (auto& step : STEPS)
        if (Gui::Button({step.x, 16, 5, 5}, step.caption)) m_Index += step.by;
    // The step buttons above may have pushed the index out of range. Wrapping comes after them and
    // after the field, so stepped and typed numbers both end up inside the bank.
    m_Index = WrapIndex(Gui::IntField({17, 16, 5, 5}, m_Index), rows);
    if (Gui::Button({50, 16, 10, 5}, "AnimeCheck")) m_MesDispStartReq = true;
    // The speed is a divisor in DoUpdateMain, so it stops at 1.
    if (Gui::Button({60, 16, 5, 5}, "< ") && m_MesDispSpeed > 1) --m_MesDispSpeed;
    // A button serves as the caption here, and its result is dropped.
    Gui::Button({65, 16, 10, 5}, "speed:" + ToText(m_MesDispSpeed));
    if (Gui::Button({75, 16, 5, 5}, "> ")) ++m_MesDispSpeed;
    float x = 50;
    for (auto& text : m_AddText) {
        text = Gui::TextField({x, 23, 10, 4}, text);
        x += 10;
    }
    Gui::Label({2, 30, 90, 20}, m_MesDisp->GetTextMessage(), GuiStyle{.fontScale = 1.4f, .wrap = true});
}

// --- SampleWebView

void SampleWebView::DoAwake() {
    // Has to come first, as the handlers below use the instance without a test.
    GameUpdate::Create();
    m_UrlPath = DeveloperAddresses::Get().Page;
}
void SampleWebView::DoOnGUI() {
    m_UrlPath = Gui::TextArea({0, 3, 50, 5}, m_UrlPath);
    if (Gui::Button({50, 3, 14, 5}, "WEB VIEW OPEN"))
        GameUpdate::Instance()->WebView()->SetOpenWebView(m_UrlPath, m_WebViewRect);
}
// A page loads hidden.
void SampleWebView::DoUpdateGameMain() {
    constexpr int32_t LOADED = 100;
    GameWebView& page = *GameUpdate::Instance()->WebView();
    // Runs again on each update for as long as the progress stays at 100; there is no flag that
    // the page has been shown.
    if (page.GetProgress() >= LOADED) page.SetDispWebView();
}
void SampleWebView::OnDestroy() {
    GameSceneBase::OnDestroy();
    // The view belongs to GameUpdate and not to this scene, so it is closed by hand. The instance
    // may already be gone at this point, hence the test.
    if (auto* game = GameUpdate::Instance()) game->WebView()->SetCloseWebView();
}

// --- SampleAssetBundle

void SampleAssetBundleLayoutMain::Awake() {
    Get<UiMenuBase>()->SetCallbackInitLayout(
        [](UiMenuBase* menu, const UiMenuEventArgs& args) {
            // The cast is unchecked. It holds because this function is registered for the setting
            // up of the layout, whose arguments carry the layout.
            auto* layout = static_cast<const UiMenuInitLayoutEventArgs&>(args).layout;
            // Names the view that SetAnimInReq will move when "Layout Anime In" is pressed.
            menu->SetAnimInOutAbs(As<AbsoluteLayout>(layout->FindViewByExId("root_home_btn_con_btn_05")));
        },
        0);
}
void SampleAssetBundle::DoAwake() {
    ComUpdate::Create();
    GameUpdate::Create();
    ToolScene::FindServer();
    m_AssetPath = SampleFiles::Address("pc_lo001.assetbundle");
}
void SampleAssetBundle::OnDestroy() {
    MainSceneBase::OnDestroy();
    // The clone hangs on the canvas that was found by name, so the scene removes it itself. The
    // pointer is null if no layout was shown.
    if (m_DispUiMain) m_DispUiMain->Owner()->Destroy();
}
void SampleAssetBundle::DoStart() { m_CanvasUi = ScenePlayer::Find("CanvasUI"); }
// Carries out the steps that need no press. Where the user has to choose, the step falls to the
// default case and DoOnGUI moves it on: from LOAD_LIST_AFTER to LOAD_FILE_START, and from
// LOAD_FILE_AFTER to INIT_LAYOUT.
void SampleAssetBundle::DoUpdateMain() {
    switch (m_Step) {
        case eStep::INIT_START:
            m_Step = eStep::LOAD_LIST_WAIT;
            break;
        case eStep::LOAD_LIST_WAIT:
            // Asked again on each update until the list is there.
            if (ComAssetBundle::GetAssetBundleList(false)) m_Step = eStep::LOAD_LIST_AFTER;
            break;
        case eStep::LOAD_FILE_START:
            m_Error.clear();
            m_AssetFile = std::make_shared<AssetBundleFile>();
            m_NetFile = New<ComNetFile>(m_AssetFile, m_AssetPath, 0);
            m_Step = eStep::LOAD_FILE_WAIT;
            break;
        case eStep::LOAD_FILE_WAIT:
            if (m_NetFile->GetProgress() >= 1) m_Step = eStep::LOAD_FILE_AFTER;
            // This test comes after the one for progress and overrules it, so a load that is both
            // complete and failed still counts as failed. The step then returns to
            // LOAD_LIST_AFTER, where the path can be changed and tried again without a new list.
            if (!m_NetFile->IsGivenUp() && !m_NetFile->IsFailed()) break;
            m_Error = m_AssetPath + " cannot be had";
            m_Step = eStep::LOAD_LIST_AFTER;
            break;
        case eStep::INIT_LAYOUT:
            ShowLayout();
            m_Step = eStep::WAIT;
            break;
        default:
            break;
    }
}
void SampleAssetBundle::ShowLayout() {
    auto* prefab = m_AssetFile->LoadObject("root_home_btn_layout_root").Template();
    // A bundle without this object shows nothing. The step still moves to WAIT, where the button
    // tests m_DispUiMain before using it.
    if (!prefab) return;
    auto* object = prefab->Clone(m_CanvasUi);
    if (m_CanvasUi) object->SetLayerBelow(m_CanvasUi->Layer());
    // The script goes on before the object is activated, so that it is in place to receive the
    // menu's layout.
    object->Add<SampleAssetBundleLayoutMain>();
    object->SetActive(true);
    m_DispUiMain = object->Get<UiMenuBase>();
}
void SampleAssetBundle::DoOnGUI() {
    // Indexed by m_Step, so the names must stand in the order of eStep, and a new step needs a
    // name at the same place.
    constexpr const char* NAMES[] = {"INIT_START",     "LOAD_LIST_WAIT",  "LOAD_LIST_AFTER", "LOAD_FILE_START",
                                     "LOAD_FILE_WAIT", "LOAD_FILE_AFTER", "INIT_LAYOUT",     "WAIT"};
    if (Gui::Button({0, 3, 30, 5}, "Asset Bundle Clear")) ComAssetBundle::SetAssetBundleCleanCacheAll();
    Gui::Label({0, 0, 50, 3}, NAMES[m_Step]);
    const Rect next{0, 10, 30, 10};
    if (m_Step == eStep::LOAD_LIST_AFTER) {
        if (Gui::Button(next, "Download Asset Bundle File")) m_Step = eStep::LOAD_FILE_START;
        m_AssetPath = Gui::TextArea({0, 25, 50, 6}, m_AssetPath);
        Gui::Label({0, 33, 50, 8}, m_Error, FAILURE);
    } else if (m_Step == eStep::LOAD_FILE_AFTER) {
        if (Gui::Button(next, "Disp Layout")) m_Step = eStep::INIT_LAYOUT;
    } else if (m_Step == eStep::WAIT) {
        if (Gui::Button(next, "Layout Anime In") && m_DispUiMain) m_DispUiMain->SetAnimInReq();
    }
}

// --- SampleCutScene

void SampleCutScene::DoAwake() {
    ComUpdate::Create();
    ToolScene::FindServer();
}
// The list reads the film table out of the game parameters, so Draw shows nothing before WAIT. A
// failed load ends the waiting too, otherwise the scene would stay blank for good.
void SampleCutScene::DoUpdateMain() {
    if (m_Step == eStep::INIT_START) {
        GameUpdate::Create();
        if (auto* camera = Get<Camera>()) camera->SetEnabled(false);
        m_Step = eStep::INIT_WAIT;
    } else if (m_Step == eStep::INIT_WAIT && (GameParamLoad::ContLoadFileAll() || GameParamLoad::IsFailed())) {
        m_Step = eStep::WAIT;
    }
}
// The player outlives the scene, however that is left.
void SampleCutScene::OnDestroy() {
    DevScene::OnDestroy();
    if (auto* films = GameUiMoviePlayer::Instance()) films->SetMoviePlayerStop();
}
void SampleCutScene::Draw() {
    if (m_Step != eStep::WAIT) return;
    if (m_RenderMode == eRenderMode::SELECT) return DrawList();
    if (Button({0, 1, 15, 5}, "一覧表示")) {
        GameUiMoviePlayer::Instance()->SetMoviePlayerStop();
        // Keeps the number of this film from showing at the start of the next one.
        m_QteNum.clear();
        m_RenderMode = eRenderMode::SELECT;
    }
    Label({16, 1, 30, 5}, m_HeatFileName);
    Label({47, 1, 15, 5}, "QTE：" + m_QteNum + "回");
}
void SampleCutScene::DrawList() {
    const auto& films = GameParam::ParamHeatMovie();
    Label({5, 1, 30, 4}, "男性");
    Label({35, 1, 28, 4}, "女性");
    m_CutSceneList = ImmediateGui::BeginScrollView(At({0, 5, 80, 75}), m_CutSceneList,
                                                   At({0, 0, 10, 5 * static_cast<float>(films.size())}));
    // Row 0 of the table is skipped, so film 1 lies at y = 3 and film 2 at y = 8. With 10 entries
    // the last button runs from 43 to 48, inside the content height of 50.
    for (size_t i = 1; i < films.size(); ++i) {
        const float y = 3 + 5 * static_cast<float>(i - 1);
        // One button for each of the two names in a row. The name "0" stands for no film: its
        // button is drawn, but a press does nothing.
        for (auto& [x, name] : {std::pair{0.0f, films[i].m_MovieNameM}, {32.0f, films[i].m_MovieNameF}})
            if (Button({x, y, 30, 5}, name) && name != "0") Play(name);
    }
    ImmediateGui::EndScrollView();
    // Drawn after the scroll view has ended, so it keeps its place and doesn't depend on the
    // table.
    if (Button({64, 3, 15, 5}, "h_100_01_0")) Play("h_100_01_0");
}
void SampleCutScene::Play(const std::string& name) {
    // Callers pass the bare name: "h_100_01_0" becomes "h_100_01_0.usm", which Draw shows as well.
    m_HeatFileName = name + ".usm";
    GameUiMoviePlayer::Instance()->SetMoviePlayerStart(m_HeatFileName,
                                                       Late(this, &SampleCutScene::CallbackMovieQuePoint));
    m_RenderMode = eRenderMode::MOVIE;
}
// A film's cue is its name and, behind a space, its parameter.
void SampleCutScene::CallbackMovieQuePoint(const std::string& cue) {
    // One character behind the space is taken: "setting 3" gives "3", and "setting 12" gives "1".
    // Other cues, and "setting " with nothing behind it, leave the number as it was.
    constexpr std::string_view SETTING = "setting ";
    if (cue.starts_with(SETTING) && cue.size() > SETTING.size()) m_QteNum = cue.substr(SETTING.size(), 1);
}

// --- SampleLocalCache

void SampleLocalCache::DoAwake() {
    ComUpdate::Create();
    GameUpdate::Create();
    ToolScene::FindServer();
    file = DeveloperAddresses::Get().Picture;
    auto* canvas = MakeCanvas(Owner());
    textureRenderer = PlaceGraphic<RawImageEx>("Picture", canvas, {-330, -100, 480, 240});
    // Hidden until DoOnGUI has a texture to put into it.
    textureRenderer->SetEnabled(false);
    textField = PlaceGraphic<CanvasText>("Reply", canvas, {250, -120, 640, 300});
    textField->SetFontSize(18);
}
void SampleLocalCache::DoUpdateMain() {
    // Arrived data is tested before the progress. That way full progress means failure in the
    // second branch: the transfer ended and left no bundle.
    if (comNetFile && assetBundleFile->mAssetBundleData) {
        // The test only has to show that the bundle arrives, so it is given back at once and a
        // message remains.
        assetBundleFile->Unload(true);
        comNetFile = nullptr;
        m_Message = "アセットバンドル OK";
    } else if (comNetFile && (comNetFile->IsGivenUp() || comNetFile->IsFailed() || comNetFile->GetProgress() >= 1)) {
        comNetFile = nullptr;
        m_Message = DeveloperAddresses::Get().Bundle + " cannot be had";
    }
    if (request && request->IsDone()) {
        // The reply or its error is copied into the text field first, because dropping the request
        // destroys it.
        textField->SetText(request->Error().empty() ? request->Text() : request->Error());
        request = nullptr;
    }
}
void SampleLocalCache::DoOnGUI() {
    Gui::Label({5, 6, 10, 4}, "ファイル");
    file = Gui::TextField({5, 10, 80, 5}, file);
    if (texFile) {
        // Three things must hold: a texture, no error mark, and a finished transfer. If the
        // transfer is finished but one of the others is missing, the next branch reports it.
        if (txdlFile->mTextureData && !txdlFile->mIsErrorTexture && texFile->GetProgress() >= 1) {
            textureRenderer->SetTexture(txdlFile->mTextureData);
            textureRenderer->SetEnabled(true);
            texFile = nullptr;
        } else if (texFile->IsGivenUp() || texFile->IsFailed() || texFile->GetProgress() >= 1) {
            m_Message = file + " cannot be had";
            texFile = nullptr;
        } else {
            Gui::Label({5, 15, 20, 5}, "読み込み中");
        }
    } else {
        if (Gui::Button({5, 15, 20, 5}, "テクスチャ読み込み")) {
            m_Message.clear();
            txdlFile = std::make_shared<TextureDownloadFile>();
            texFile = New<ComNetFile>(txdlFile, file);
        }
        // Sits in the branch without a running texture load, so the cache can't be cleared from
        // here while a picture is on its way.
        if (Gui::Button({5, 25, 20, 5}, "キャッシュクリア")) ComNetFile::RemoveAllStorageFiles();
    }
    if (!comNetFile) {
        if (Gui::Button({30, 20, 20, 5}, "アセットバンドル")) {
            m_Message.clear();
            assetBundleFile = std::make_shared<AssetBundleFile>();
            comNetFile = New<ComNetFile>(assetBundleFile, DeveloperAddresses::Get().Bundle, 0);
        }
        if (Gui::Button({30, 25, 20, 5}, "プロキシテスト")) {
            // The pointer is the sole owner, so a press during a running request destroys that one
            // and starts anew.
            request = WebRequest::CreateRequest(DeveloperAddresses::Get().ProxyCheck);
            request->url = DeveloperAddresses::Get().ProxyCheck;
            request->Send();
        }
    }
    Gui::Label({55, 17, 43, 12}, m_Message, FAILURE);
    if (Gui::Button({20, 0, 20, 5}, "戻る")) NextScene("Debug");
}

// --- SampleWebRequest

void SampleWebRequest::DoAwake() {
    mWebRequestPath = DeveloperAddresses::Get().FileVersion;
    mTextureDataName = DeveloperAddresses::Get().Picture;
    mAssetBundlePath = SampleFiles::Address(mAssetBundleName);
    mByteFileName = SampleFiles::Address("SampleParam1.bytes");
    mStringFileName = SampleFiles::Address("SampleParam2.bytes");
}
void SampleWebRequest::DoUpdateMain() {
    // The web and the bundle request are dropped once they are done. The three download requests
    // stay until the next press replaces them.
    if (mNetTestWebRequest && mNetTestWebRequest->IsDone()) mNetTestWebRequest = nullptr;
    if (!mNetTestAssetBundleRequest) return;
    mNetTestAssetBundleRequest->Wait("1");
    if (mNetTestAssetBundleRequest->IsDone()) mNetTestAssetBundleRequest = nullptr;
}
void SampleWebRequest::DoOnGUI() {
    // Draws a button with its address below, 11 units high in all, so the row at 75 ends at 86,
    // before the one at 88. The text area is drawn before the return, so a press uses the address
    // as edited in that same pass.
    const auto row = [](const char* caption, float y, std::string& address) {
        const bool pressed = Gui::Button({0, y, 30, 5}, caption);
        address = Gui::TextArea({0, y + 5, 50, 6}, address);
        return pressed;
    };
    if (row("Web Request", 2, mWebRequestPath)) {
        mNetTestWebRequest = New<NetTestWebRequest>(mWebRequestPath);
        mNetTestWebRequest->SetRequest();
    }
    // Download, load and unload share one file object, unlike the other kinds, which get a new one
    // for each press.
    if (row("Download Asset Bundle File", 30, mAssetBundlePath))
        mNetTestAssetBundleRequest = New<NetTestAssetBundleRequest>(mAssetBundleFile, mAssetBundlePath, 0);
    if (row("Load Asset Bundle File", 45, mAssetBundleName))
        mAssetBundleFile->LoadObjectAsync(mAssetBundleName, [](const Asset&) {});
    if (Gui::Button({40, 45, 30, 5}, "Unload Asset Bundle File")) mAssetBundleFile->Unload(true);
    if (row("Load Texture File", 60, mTextureDataName)) {
        mTextureDownloadFile = std::make_shared<TextureDownloadFile>();
        mNetTestTextureDownloadRequest = New<NetTestTextureDownloadRequest>(mTextureDownloadFile, mTextureDataName);
    }
    if (row("Load Binary File", 75, mByteFileName)) {
        mBinaryDownloadFile = std::make_shared<BinaryDownloadFile>();
        mNetTestBinaryDownloadRequest = New<NetTestBinaryDownloadRequest>(mBinaryDownloadFile, mByteFileName);
    }
    if (row("Load String File", 88, mStringFileName)) {
        mStringDownloadFile = std::make_shared<StringDownloadFile>();
        mNetTestStringDownloadRequest = New<NetTestStringDownloadRequest>(mStringDownloadFile, mStringFileName);
    }
}
