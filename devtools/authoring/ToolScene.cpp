/*
 * Holds back a tool scene until its data has arrived. DoAwake picks the server and creates the
 * updaters before DoUpdateEnter, called again and again, fetches the bundles' list, then master
 * data and layouts. Begin runs once these are complete; a failed load leads to the Debug scene
 * instead.
 */
#include "devtools/authoring/ToolScene.h"

#include "assets/ComAssetBundle.h"
#include "assets/LayoutCache.h"
#include "data/master/GameParamLoad.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "presentation/ModSpine.h"

void ToolScene::FindServer() {
    // "/data/" is appended as it stands, so the option has to come without a slash at its end.
    if (auto server = Application::Option("server"); !server.empty())
        GameAddress::SetAutoSelectUrl({}, server + "/data/", {}, {});
}

void ToolScene::DoAwake() {
    FindServer();
    ComUpdate::Create();
    GameUpdate::Create();
    SpinePool::Create();
    // What the game shows below its screens lies behind.
    if (auto* camera = Get<Camera>()) camera->m_Clear = eCameraClear::DEPTH;
}

bool ToolScene::DoUpdateEnter() {
    if (!m_ListFg) {
        m_ListFg = ComAssetBundle::GetAssetBundleList(true);
        if (m_ListFg) LayoutCache::Load();
        // Also returns when the list has just come, so master data is first asked for in the next
        // call.
        return false;
    }
    if (GameParamLoad::IsFailed()) {
        LogError("the game's data cannot be had");
        NextScene("Debug");
        return true;
    }
    // The order counts: ContLoadFileAll carries the loading on and must be called until it returns
    // true; the layouts are asked about after that.
    if (!GameParamLoad::ContLoadFileAll() || !LayoutCache::IsLoadedLayoutCache()) return false;
    Begin();
    return true;
}

SceneObject* ToolScene::GetFigure(const std::string& bundle, const std::string& name, bool& comes) {
    SceneObject* figure = ModSpine::CreateFromAssetbundle(bundle, name);
    // The first question may be answered at once, for the second one.
    if (!figure && !ModSpine::IsLoading()) figure = ModSpine::CreateFromAssetbundle(bundle, name);
    // Tells the two kinds of null apart: with comes true the caller asks again later, with false
    // the figure won't come.
    comes = figure || ModSpine::IsLoading();
    return figure;
}
