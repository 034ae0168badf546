#pragma once
#include "features/gvg/lobby/GuildLeaders.h"
#include "scenes/SceneHomeTypes.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/PartsRes.h"

class RankingTitleLayout;
class UiDLTexture;

// The lobby and the result of a day alike: both guilds' leaders stand before the place of the day, with their titles.
class GvGFrontRes : public PartsRes {
public:
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    GuildLeaders m_Leaders;
    std::array<Ptr<RankingTitleLayout>, 2> m_TitlePanel;  // of the player's guild and its enemy

protected:
    using PartsRes::PartsRes;
    void LoadPlace(int32_t eventType, int32_t imageId);  // for the first part

private:
    Ptr<UiDLTexture> m_TextureBG;
};

class GvGFrontForm : public HomeForm<GvGFrontRes> {
public:
    void ContWaitMain() override;
    void ContRelease() override;
    void SetActive(bool active) override;
    void StartAnime(bool in);

    // Another guild's page over this one.
    virtual void MenuPrev();
    virtual void SetRenderFlg(bool shown);

protected:
    using Tab = SceneHomeTypes::SceneTab;
    // Where the back button leads, and the parts that another page hides.
    GvGFrontForm(Tab back, std::vector<size_t> parts) : m_Back(back), m_Parts(std::move(parts)) {}
    virtual void ContShown() = 0;  // once a frame when it has come in
    void ShowTitle(int32_t side, int32_t honor, GameUiObject& part, const std::string& view);
    void TakeHeader();
    void Leave(Tab tab);  // nothing leads back
    void OpenGuide();

private:
    const Tab m_Back;
    const std::vector<size_t> m_Parts;
    HeaderBack m_HeaderBack;
    bool m_Shown = false, m_OutAnim = true;
};
