#pragma once
#include <map>

#include "engine/scene/Component.h"
#include "framework/screen/MenuStackBase.h"
#include "story/GameEventScriptInfo.h"

class GameEventScriptPlay;

// Makes layouts while a scene already plays.
class GameEventScriptResourceLoad : public Component {
public:
    int32_t LayoutLoadRequestAdd(const std::string& path);
    void LayoutLoadStart();
    int32_t LayoutLoadRequest(const std::string& path);  // made in the next frame
    bool IsLoaded() const;
    GameUiObject* GetUiObject(int32_t index) const;

private:
    Task LayoutLoad(std::string path, int32_t index);
    std::vector<std::string> m_RequestList;
    std::vector<Ptr<GameUiObject>> m_LayoutRequestList;
};

// Leads a story from its loading to its end.
class GameEventScriptFormBase : public FormBase {
public:
    ENUM(MODE, INIT, UPDATE, IDLE);
    GameEventScriptFormBase();
    Ptr<GameEventScriptFormBase> Setup(std::vector<GameEventScriptResInfo> resources);
    void Setup(int32_t key, GameEventScriptResBase* res);  // a late layout
    bool IsInit() const;
    bool MainUpdate();
    bool IsEnd() const { return m_Mode == MODE::IDLE; }
    std::vector<Ptr<GameEventScriptLogInfo>>& GetLogList();
    std::vector<Ptr<GameEventScriptEffectInfo>>& GetEffList();

private:
    void JobExec();

    MODE m_Mode = MODE::INIT;
    std::vector<GameEventScriptResInfo> m_ResArray;
    Ptr<GameEventScriptPlay> m_Play;
};

// One row of the backlog.
class GameEventScriptFormLog : public FormBase {
public:
    ENUM(MODE, INIT, UPDATE, IDLE);
    GameEventScriptFormLog();
    Ptr<GameEventScriptFormLog> Setup(GameEventScriptLogInfo* log);
    bool IsInit();
    bool MainUpdate() { return true; }
    bool IsEnd() const { return m_Mode == MODE::IDLE; }

private:
    void JobExec();

    MODE m_Mode = MODE::INIT;
    Ptr<GameEventScriptLogInfo> m_Log;
};

// A screen effect: shown from its beginning by Start, as often as wanted.
class GameEventScriptFormEffect : public FormBase {
public:
    ENUM(MODE, INIT, UPDATE, IDLE);
    GameEventScriptFormEffect();
    Ptr<GameEventScriptFormEffect> Setup(GameEventScriptEffectInfo* info);
    bool IsInit();
    void Start();
    void Stop();
    bool MainUpdate() { return true; }
    bool IsEnd() const { return m_Mode == MODE::IDLE; }

private:
    void JobExec();

    MODE m_Mode = MODE::INIT;
    Ptr<GameEventScriptEffectInfo> m_Info;
};

// Loads the layouts of a story scene.
class GameEventScriptMenu : public MenuBase {
public:
    using AnchorPosition = GameUiObject::AnchorPosition;
    static constexpr const char *m_Root_SelResPath = "Layout/adv/root_adv_sel_layout_root",
                                *m_Sub_SelectResPat = "Layout/adv/sub_adv_sel_layout_root",
                                *m_Sub_ItemResPath = "Layout/adv/sub_adv_item_layout_root",
                                *m_Root_TitleResPath = "Layout/adv/root_adv_cap_title_layout_root",
                                *m_Sub_LogResPath = "Layout/adv/sub_adv_log_layout_root";

    GameEventScriptMenu();
    void ResInsert() override;
    void FormInsert() override;
    bool IsFinish() override { return m_IsFinish; }

    Ptr<GameEventScriptFormBase> GameEventScriptForm;
    Ref<GameEventScriptResourceLoad> ResourceLoadScript;

private:
    void JobExec();
    void UpdateLog(GameEventScriptLogInfo& log);
    void UpdateEffect(GameEventScriptEffectInfo& effect);
    void LoadAsyncInit();
    void LoadAsyncWait();

    std::vector<GameEventScriptResInfo> m_ResourceArray;
    std::vector<AnchorPosition> m_ResourceAnchor;
    std::vector<GameEventScriptResInfo> m_EffResArray;
    bool m_IsFinish = false;
    void (GameEventScriptMenu::*m_UpdateLoadAsync)() = nullptr;
    std::map<int32_t, int32_t> m_AsyncResourceList;
    std::map<int32_t, Ptr<GameEventScriptResBase>> m_AsyncGameUiObjectList;
};

// The screen in which a story plays.
class GameEventScriptMenuStack : public MenuStackBase {
public:
    void MenuInsert() override;
    bool IsFinish() override { return m_IsCreate && MenuStackBase::IsFinish(); }

private:
    bool m_IsCreate = false;
};
