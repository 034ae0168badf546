#pragma once
#include <map>

#include "engine/scene/Component.h"
#include "framework/screen/GameUpdateTypes.h"
#include "framework/util/NewShape.h"

class GameUiObject;
class MovieImage;

// The one movie player of the screens. Files are fetched when they are first asked for.
class GameUiMoviePlayer : public Object {
public:
    using eCanvasType = GameUpdateTypes::eCanvasType;
    using CuePointCallback = std::function<void(const std::string& name)>;

    static GameUiMoviePlayer* Create(SceneObject* movieLayer);
    static GameUiMoviePlayer* Instance() { return m_Instance; }

    bool SetMoviePlayerDownload(const std::string& path);  // called every frame until it answers true
    void SetMoviePlayerStart(const std::string& path, CuePointCallback callback = {});
    void SetMoviePlayerUpdate();  // once a frame
    void SetMoviePlayerStop();
    void ForgetRequests();  // with the screens that made them: a file that cannot be had is not asked for for ever
    void SetMoviePlayerPause();
    void SetMoviePlayerRestart();
    bool ChkMoviePlayerPlay() const;  // from the request to the end
    void SetMovieCanvasLayer(eCanvasType type);
    void SetMoviePlayerScale(float scale);

private:
    static void CoverCanvas();

    static inline Ptr<GameUiMoviePlayer> m_Instance;
    static inline Ref<SceneObject> m_CriMovieLayer;
    static inline Ref<MovieImage> m_MoviePlayer;
    std::map<std::string, int32_t> m_Downloads;  // files on their way, by name
    CuePointCallback m_CuePointCallBackReq;
    std::string m_MoviePathReq;  // empty: no start is pending
    bool m_MovieStartFg = false;
    NewShape m_NewShape{&CoverCanvas};
};

// Bars around the picture on screens without a cut-out.
class GameUiLetterBoxMain : public Object {
public:
    static constexpr const char* LAYOUT_PATH_LETTER_BOX = "Layout/let_box/Resources/root_let_box_layout_root";
    GameUiLetterBoxMain() { m_Instance = this; }
    static GameUiLetterBoxMain* Instance() { return m_Instance; }
    bool ContLoadMain();
    void ContUpdate();
    GameUiObject* UiMainObject() const { return m_UiMainObject; }

private:
    ~GameUiLetterBoxMain() override;
    static inline Ref<GameUiLetterBoxMain> m_Instance;
    Ptr<GameUiObject> m_UiMainObject;
};
