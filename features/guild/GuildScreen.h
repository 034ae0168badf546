#pragma once
#include "engine/base/Late.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildRequests.h"
#include "framework/screen/MenuMan.h"
#include "framework/screen/UiButtonTypes.h"
#include "scenes/SceneHomeTypes.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/MenuHomeBase.h"

class GameUiObject;
class GuildLayoutRes;

// A screen of a guild. They lie on each other: each asks the one below for the guild, and tells it where the player
// wants to go.
class GuildScreen : public MenuHomeBase, public MenuGuildTypes {
public:
    virtual GuildData* GetGuildData() { return m_Host ? m_Host->GetGuildData() : nullptr; }
    virtual eGuildKind GetGuildKind() { return m_Host ? m_Host->GetGuildKind() : eGuildKind::OURS_GUILD; }
    virtual void MenuTransition(MenuKind menuKind) {
        if (m_Host) m_Host->MenuTransition(menuKind);
    }
    virtual void FormUpdate() {  // the guild's data have changed
        if (m_Host) m_Host->FormUpdate();
    }
    virtual void SetTopLayoutRender(bool shown) {
        if (m_Host) m_Host->SetTopLayoutRender(shown);
    }
    virtual void OpenChart(MenuKind after) {  // and then that screen again
        if (m_Host) m_Host->OpenChart(after);
    }
    virtual void MenuPrev() {}  // the screen above is gone

    // A whole screen, below the header; otherwise a window, with which header and bar rest.
    static constexpr bool WITH_HEADER = false;

    void Destroy() override;
    void Leave();
    // The guild's tab opens anew, with what the server says now; first the player reads what he has been told.
    static void ReloadGuild();
    static void ReloadChangedGuild();  // another one, or he may have no place there any more: what it has said goes
    // `done` gets the reply, `refused` why there is none. When the player's place in the guild is no longer what his
    // screens show, neither hears of it: the guild's tab opens anew.
    template <class C>
    void AskGuild(typename C::Keys keys, std::function<void(const typename C::DecodeData& reply)> done,
                  std::function<void(int32_t code)> refused = {}) {
        GuildRequest<C>(std::move(keys), Late(this, [done, refused](auto* reply, int32_t code) {
                            if (reply) return done(*reply);
                            if (GuildRequestResult::IsGuildChanged(code)) return ReloadChangedGuild();
                            if (refused) refused(code);
                        }));
    }

    Ref<GuildScreen> m_Host;
    Ref<MenuStackBase> m_Stack;
    std::function<void()> Prev;  // after it was left; none: the host hears of it

protected:
    void TakeHeader() { m_HeaderBack.Set(Late(this, &GuildScreen::Back)); }  // its back button calls Back from now on
    virtual void Back() { Leave(); }

    // The profile of a player over this screen, which rests until it has closed.
    bool OpenProfile(int64_t userId, bool isGuildMember);
    bool IsProfileOpen() const { return m_Profile != PROFILE_NONE; }
    void ContProfile();

private:
    enum { PROFILE_NONE, PROFILE_OPENS, PROFILE_OPEN } m_Profile = PROFILE_NONE;
    bool m_IsOwnProfile = false;
    HeaderBack m_HeaderBack;
};

template <class T>
class GuildScreenStack : public MenuStackBase {
public:
    using SetUp = std::function<void(T&)>;
    explicit GuildScreenStack(GuildScreen* host, SetUp setUp = {}) : m_Host(host), m_SetUp(std::move(setUp)) {}
    void MenuInsert() override {
        if (T::WITH_HEADER) CreateHeaderAndBar(*this);
        auto menu = MenuCreate<T>();
        menu->m_Host = m_Host;
        menu->m_Stack = this;
        if (m_SetUp) m_SetUp(*menu);
    }

private:
    Ref<GuildScreen> m_Host;
    SetUp m_SetUp;
};
// Over the present screen: OpenGuildScreen<MenuGuildProfile>(this)
template <class T>
void OpenGuildScreen(GuildScreen* host, typename GuildScreenStack<T>::SetUp setUp = {}) {
    MenuMan::MenuStackPush(New<GuildScreenStack<T>>(host, std::move(setUp)));
}

// One that is a window of its own layout. It opens when everything is there; its button for closing and the back key
// close it, and a touch beside it unless its layout takes none there.
class GuildWindow : public GuildScreen {
public:
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;

protected:
    explicit GuildWindow(const char* name) : m_Name(name) {}  // "root_m_guild_prof"
    virtual void InitLayout() = 0;
    virtual void Pressed(eUiBtnType /*type*/) {}
    virtual void ContWindow() {}              // once a frame while it is open
    virtual bool CanClose() { return true; }  // by the player
    virtual void Closed() { Leave(); }
    void Close();
    void Open();  // again
    void Back() override;
    bool IsOpen() const { return m_State == OPEN; }
    GameUiObject& Ui() const;

private:
    enum { NONE, OPEN, CLOSE, CLOSED } m_State = NONE;
    void OnButton(eUiBtnType type);
    const std::string m_Name;
    Ptr<GuildLayoutRes> m_WindowRes;
};
