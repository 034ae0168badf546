/*
 * Developer scenes for files, messages, web pages, bundles, films and requests, with the state
 * they keep from one frame to the next. The GUI handlers change that state on a press, and the
 * update handlers, where a scene has them, carry the work on. Downloads come in pairs: a Ptr to
 * the request and a shared_ptr to the file object it fills, so the data can outlive the request.
 */
#pragma once
#include "assets/ComNetFile.h"
#include "devtools/DevScene.h"
#include "devtools/samples/TestRequests.h"
#include "net/web/AssetBundleFile.h"
#include "scenes/GameSceneBase.h"
#include "ui/ComMesDisp.h"
#include "ui/UiMenuBase.h"

class CanvasText;
class MessageBank;
class RawImageEx;

// A data file is fetched, kept on the device and read again.
class SampleFileSave : public MainSceneBase {
public:
    void DoAwake() override;
    void DoOnGUI() override;
    static std::string Dump(ByteView bytes);  // its first 256

    std::string m_BinaryFilePath, m_BinaryFileName = "SampleParam1.bytes";

private:
    Ptr<SampleFileSaveBinaryDownloadRequest> m_DownloadReq;
    std::shared_ptr<BinaryDownloadFile> m_BinaryDownloadFile;
    // Has no value until a read succeeds, and loses it again when a later read fails.
    std::optional<Bytes> m_BinaryLoadData;
    std::string m_Error;
};

// The texts of a bank, and how one is typed out.
class SampleMessage : public MainSceneBase {
public:
    static constexpr char BANK[] = "test";
    void DoAwake() override;
    void DoUpdateMain() override;
    void DoOnGUI() override;
    // Static and free of scene state, so it can be called without a scene.
    static int32_t WrapIndex(int32_t index, int32_t rows);

private:
    void DrawBank();
    std::string m_MessageFilePath, m_Error;
    Ref<MessageBank> m_MsgBank;
    Ptr<SampleMessageDownloadRequest> m_SampleMessageDownloadRequest;
    std::shared_ptr<BinaryDownloadFile> m_BinaryDownloadFile;
    Ptr<ComMesDisp> m_MesDisp;
    // Handed over together with the message when it is played; DrawBank lets them be edited.
    std::array<std::string, 3> m_AddText{"ABC", "DEFG", "HIJKLMN"};
    // The speed must be 1 or more, because it is divided by.
    int32_t m_Index = 0, m_MesDispSpeed = 5;
    // m_InitFg means that the present download has been dealt with, whether it could be parsed or
    // not. m_MesDispStartReq carries a press from the GUI pass to the next update that has a bank.
    bool m_InitFg = false, m_MesDispStartReq = false;
};

class SampleWebView : public GameSceneBase {
public:
    void DoAwake() override;
    void DoOnGUI() override;
    void DoUpdateGameMain() override;
    void OnDestroy() override;
    std::string m_UrlPath;
    // Passed to the web view as it is. A width of 800 shows that these aren't the percentages the
    // buttons use.
    Rect m_WebViewRect{0, 50, 800, 350};
};

// A layout out of an asset bundle.
class SampleAssetBundleLayoutMain : public Component {  // beside the layout's part root
public:
    void Awake() override;
};
class SampleAssetBundle : public MainSceneBase {
public:
    // NUM is the count and no step of its own; the table of names in DoOnGUI has no entry for it.
    ENUM(eStep, INIT_START, LOAD_LIST_WAIT, LOAD_LIST_AFTER, LOAD_FILE_START, LOAD_FILE_WAIT, LOAD_FILE_AFTER,
         INIT_LAYOUT, WAIT, NUM);
    void DoAwake() override;
    void DoStart() override;
    void DoUpdateMain() override;
    void DoOnGUI() override;
    void OnDestroy() override;

private:
    void ShowLayout();
    Ref<SceneObject> m_CanvasUi;
    // Null until ShowLayout has found and cloned the layout.
    Ref<UiMenuBase> m_DispUiMain;
    Ptr<ComNetFile> m_NetFile;
    std::shared_ptr<AssetBundleFile> m_AssetFile;
    std::string m_AssetPath, m_Error;
    eStep m_Step = eStep::INIT_START;
};

// The films of heat actions.
class SampleCutSceneMain : public UiMenuBase {};
class SampleCutScene : public DevScene {
public:
    ENUM(eStep, INIT_START, INIT_WAIT, WAIT, NUM);
    // Has a meaning once m_Step has reached WAIT; before that nothing is drawn.
    ENUM(eRenderMode, SELECT, MOVIE, NUM);
    void DoAwake() override;
    void DoUpdateMain() override;
    void Draw() override;
    void OnDestroy() override;
    void CallbackMovieQuePoint(const std::string& cue);
    const std::string& QteNum() const { return m_QteNum; }

private:
    void DrawList();
    void Play(const std::string& name);
    eStep m_Step = eStep::INIT_START;
    eRenderMode m_RenderMode = eRenderMode::SELECT;
    // The scroll position. The immediate GUI takes it in and hands back the new one on each pass,
    // so it has to be kept here.
    Vec2 m_CutSceneList;
    // m_QteNum is empty or a single character, the one from the film's latest "setting" cue.
    std::string m_HeatFileName, m_QteNum;
};

// Files that are kept on the device, a bundle, and a plain request.
class SampleLocalCache : public MainSceneBase {
public:
    void DoAwake() override;
    void DoUpdateMain() override;
    void DoOnGUI() override;
    std::string file;

private:
    Ref<RawImageEx> textureRenderer;
    Ref<CanvasText> textField;
    // A pointer that is set means a load is running. Resetting it to null is what brings the
    // buttons back.
    Ptr<ComNetFile> texFile, comNetFile;
    std::shared_ptr<TextureDownloadFile> txdlFile;
    std::shared_ptr<AssetBundleFile> assetBundleFile;
    std::unique_ptr<IWebRequest> request;
    std::string m_Message;  // what failed
};

// One request of each kind.
class SampleWebRequest : public MainSceneBase {
public:
    void DoAwake() override;
    void DoUpdateMain() override;
    void DoOnGUI() override;

private:
    std::string mWebRequestPath, mAssetBundlePath, mAssetBundleName = "web_sp600.assetbundle", mTextureDataName,
                                                   mByteFileName, mStringFileName;
    // Made with the scene, since the load and unload buttons use it without a test, even before a
    // download.
    std::shared_ptr<AssetBundleFile> mAssetBundleFile = std::make_shared<AssetBundleFile>();
    std::shared_ptr<TextureDownloadFile> mTextureDownloadFile;
    std::shared_ptr<BinaryDownloadFile> mBinaryDownloadFile;
    std::shared_ptr<StringDownloadFile> mStringDownloadFile;
    Ptr<NetTestWebRequest> mNetTestWebRequest;
    Ptr<NetTestAssetBundleRequest> mNetTestAssetBundleRequest;
    Ptr<NetTestTextureDownloadRequest> mNetTestTextureDownloadRequest;
    Ptr<NetTestBinaryDownloadRequest> mNetTestBinaryDownloadRequest;
    Ptr<NetTestStringDownloadRequest> mNetTestStringDownloadRequest;
};
