#pragma once
#include "ui/ComMenuBase.h"
#include "ui/GameUiObject.h"

class SceneHome;

// An older menu, which the home scene itself runs.
class HomeMenuBase : public ComMenuBase {
public:
    ENUM(eStatus, NOT_INIT, WAIT);
    explicit HomeMenuBase(SceneHome* scene_base);
    ~HomeMenuBase() override;

    void InitAll() override;
    virtual void OnGUI() {}
    bool Is_Ready() const;
    void SetNoLayoutScreen() { m_IsNoLayout = true; }
    void SetArgment(Ptr<Object> arg) { m_PrevArgment = std::move(arg); }

    static SceneObject* CreateUI(const std::string& path);
    Ptr<GameUiObject> CreateUI(const std::string& path, GameUiObject::eCanvasType layer, bool raycast);
    template <class T>
    T* CreateUI(const std::string& path, GameUiObject::eCanvasType layer, bool raycast) {
        return CreateUI(path, layer, raycast)->Root()->template Get<T>();
    }
    void AddNull() { m_LayoutList.emplace_back(); }

    Ref<SceneHome> m_Base;
    Ptr<Object> m_PrevArgment;  // of the tab for which it was opened

protected:
    std::vector<Ref<LayoutUGUIRuntime>> m_LayoutList;
    bool m_IsNoLayout = false;  // always ready
    eStatus m_Status = eStatus::NOT_INIT;
};
