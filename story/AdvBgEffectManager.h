#pragma once
#include "framework/screen/MenuBase.h"

class AssetBundleHandle;
class EffectObject;
class GameUiObject;

struct AdvBgEffectTypes {
    ENUM(eCommonEffectType, NONE, LEFT, CENTER, RIGHT, ALL, LAMP, SMOKE, NUM);
};

// Loads one layout of light or smoke, or starts the effect in space that a background has instead.
class AdvBgEffectRes : public ResBase, public AdvBgEffectTypes {
public:
    ENUM(MODE, INIT, LOAD, LOAD_WAIT, WAIT, END);
    static constexpr float m_TimeOutCount = 30;  // seconds until a layout has set itself up

    AdvBgEffectRes();
    void Setup(const std::string& layoutPath, int32_t bgId, eCommonEffectType type);
    void Setup(int32_t bgId);
    bool IsReady() override { return m_mode == MODE::END; }
    void Destroy() override;
    GameUiObject* UiObject() const { return m_UiObject; }
    eCommonEffectType ComType() const { return m_ComType; }
    int32_t BgId() const { return m_BgId; }
    bool CreateError() const { return m_CreateError; }

private:
    void ResExec();
    std::string m_LayoutPath;
    Ptr<GameUiObject> m_UiObject;
    MODE m_mode = MODE::LOAD;
    eCommonEffectType m_ComType = eCommonEffectType::NONE;
    int32_t m_BgId = -1;
    Ptr<EffectObject> m_3D_Effect;
    float m_TimeOut = m_TimeOutCount;
    bool m_CreateError = false;
    Scope m_Scope;  // of its load
    Ptr<AssetBundleHandle> m_Handle;
};

// Shows one loaded layout over the background.
class AdvBgEffectForm : public FormBase {
public:
    ENUM(MODE, INIT, UPDATE, IDLE);
    AdvBgEffectForm();
    void Setup(Ptr<AdvBgEffectRes> res, GameUiObject* parent, const std::string& exid, float x_offset, float y_offset);
    void Destroy() override;
    bool IsInit();
    bool MainUpdate() const { return !m_End; }
    bool IsEnd() const { return m_Mode == MODE::IDLE; }
    void SetActiveState(bool flg);
    bool GetActiveState() const;
    void SetSpeed(float speed);  // of everything that moves in the background
    void End() { m_End = true; }

private:
    void JobExec();
    MODE m_Mode = MODE::INIT;
    Ptr<AdvBgEffectRes> m_Res;
    bool m_End = false;
    float m_X_Offset = 0, m_Y_Offset = 0;
    Ref<GameUiObject> m_ParentUiObject;
    std::string m_ParentExID;
};

// Light, smoke and the like over a background picture.
class AdvBgEffectMenu : public MenuBase, public AdvBgEffectTypes {
public:
    ENUM(ePhase, INIT, WAIT, UPDATE, UPDATE3D, END, NUM);
    AdvBgEffectMenu(int32_t id, GameUiObject* parent, std::string exid, float x_offset, float y_offset,
                    std::string tag);
    bool Update();                  // false: it is over
    void DestroyAdvBgEffectMenu();  // ends it at the next step
    // For one that was made without a parent: where it is to be shown.
    void SetAddView(GameUiObject* parent, const std::string& exid);
    void Enable(bool flg) { m_Active = flg; }
    void SetSpeed(float speed);
    int32_t BgId() const { return m_BgId; }
    const std::string& Tag() const { return m_Tag; }
    std::vector<AdvBgEffectForm*> Form() const;
    bool m_Active = true;  // whether it is shown

private:
    std::vector<AdvBgEffectRes*> Loads() const;
    void Load(const std::string& layoutPath, eCommonEffectType type);
    void Start();
    void ShowLoaded();
    void DropAll();
    Ref<GameUiObject> m_ParentUi;
    std::string m_Exid;
    int32_t m_BgId;
    ePhase m_Phase = ePhase::INIT;
    float m_X_Offset, m_Y_Offset;
    std::string m_Tag;
    bool m_EndReq = false;
};

// All of them. Tags in use: "Battle", "GVGTOP", and none.
class AdvBgEffectManager {
public:
    // None when the background has no effect. Without a parent it waits for SetAddView.
    static Ptr<AdvBgEffectMenu> Create(int32_t bgid, GameUiObject* parent, const std::string& exid,
                                       const std::string& tag) {
        return Create(bgid, parent, exid, 0, 0, tag);
    }
    static Ptr<AdvBgEffectMenu> Create(int32_t bgid, GameUiObject* parent, const std::string& exid, float x_offset,
                                       float y_offset, const std::string& tag);
    static void Disable(int32_t bgid, bool flg);
    static void DisableAll(bool flg);
    static void Destroy(int32_t bgid);
    static void Destroy(const std::string& tag);
    static void DestroyAll();
    static bool IsDestroyAll() { return m_MenuList.empty(); }
    static void Update();  // once a frame

private:
    static AdvBgEffectMenu* Find(int32_t bgid);
    static void ReleaseBackgrounds();
    static inline std::vector<Ptr<AdvBgEffectMenu>> m_MenuList;
    static inline std::vector<int32_t> m_UsedBgList;
    static inline bool m_ResBgRelease = false;
};
