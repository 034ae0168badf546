#pragma once
#include <array>
#include <map>

#include "engine/base/Base.h"
#include "engine/base/Math.h"

class AdvBgEffectMenu;
class CanvasRect;
class GameUiEventScriptMain;
class GameUiObject;
class UiDLTexture;

// The backgrounds of a story scene: five works that lie over each other, each with one picture.
class GameUiEventScriptBg {
public:
    static constexpr int32_t TEX_BG_MAX = 5, TEX_BG_L_MAX = 1, LARGE_SIZE_BG_CODE = 10000000;
    ENUM(eBgAnim, OFF, ON, FADEIN, FADEOUT, SHAKE, WHITEIN, WHITEOUT, NUM);

    explicit GameUiEventScriptBg(GameUiEventScriptMain& main) : m_Main(main) {}
    void WorkInit();
    void InitStartFinal();
    void Release();
    void Update();         // zoom and shake
    void UpdatePicture();  // pictures that have arrived, and the first fade

    // A code of LARGE_SIZE_BG_CODE and more names the large picture of that number.
    void ContBgTextureLoad(int32_t bgId);
    void SetBgTexture(int32_t work, int32_t bgId, int32_t size);
    void BgEnable(int32_t work, bool normal, bool large);
    void SetBgAnime(int32_t work, int32_t anim, float speed, bool firstFade);
    void SetBgShutter(bool on);
    void SetBgShutter(int32_t on) { SetBgShutter(on > 0); }
    // From one edge of the large picture to another, by the keys of a number pad; speed: part of the way a second.
    void InitBgScroll(int32_t start, int32_t end, float speed, float delay);
    void UpdateBgScroll();
    void SetBgParam(int32_t work, float scale, float x, float y);
    void BgZoom(int32_t work, float scale, float x, float y, float seconds);
    void ResetZoom(int32_t work);
    GameUiObject* GetUiBgObject(int32_t work) const;
    void SetAllShake(float speed, float seconds);  // 0 seconds: until it is stopped
    void StopAllShake();
    void ResetShake() { m_BgShakeCount = 0; }
    void EffectRelease();
    void EffectStop(bool stop);

    void SetUiBgObject(int32_t work, GameUiObject* object, GameUiObject* picture);
    GameUiObject* GetUiBgObjectCom(int32_t work) const;

private:
    struct LoadBgInfo {
        int32_t m_WorkNo;
        Ptr<UiDLTexture> m_Texture;
        bool m_Large;
    };
    CanvasRect* RectOfWork(int32_t work) const;
    void PlayAll(eBgAnim anim, float speed);
    void BgZoomMain();
    void UpdateBgShake();
    void CheckBgFadeInAnimEnd();
    bool Show(const LoadBgInfo& info);  // false: its texture is still loading

    GameUiEventScriptMain& m_Main;
    std::array<Ptr<GameUiObject>, TEX_BG_MAX> m_UiBgObject, m_UiBgObjectCom;
    std::map<int32_t, Ptr<UiDLTexture>> m_UiDlTexBgList;
    std::vector<LoadBgInfo> m_LoadBgList;
    std::map<int32_t, Ptr<AdvBgEffectMenu>> m_BgEffList;  // by work
    int32_t m_BgAnimWorkNo = -1;                          // whose first fade is awaited
    float m_BgShakeCount = 0;
    Vec2 m_ScrollStart, m_ScrollTarget;
    float m_ScrollSpeed = 0, m_ScrollDeray = 0;
    bool m_UpdateBgScroll = false;
    Vec2 m_BgMoveStart, m_BgMoveFinish, m_BgMoveCurrent;
    float m_BgScaleStart = 1, m_BgScaleFinish = 1, m_BgScaleCurrent = 1, m_BgZoomSpeed = 0;
    int32_t m_BgZoomWork = -1;  // which one zooms
};
