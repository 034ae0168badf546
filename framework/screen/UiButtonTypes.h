#pragma once
#include "engine/base/Base.h"

class Layout;
class TexUVListManager;
class UiButtonAnimeBase;

// What a button does in its layout; BtnNN is the button numbered NN.
ENUM(eUiBtnType, None, Close, Ok, Decide, Cancel, Yes, No, Scr, Dummy01, Dummy02, Btn00, Btn01, Btn02, Btn03, Btn04,
     Btn05, Btn06, Btn07, Btn08, Btn09, Btn10, Btn11, Btn12, Btn13, Btn14, Btn15, Btn16, Btn17, Btn18, Btn19, Btn20,
     Btn21, Btn22, Btn23, Btn24, Btn25, Btn26, Btn27, Btn28, Btn29, Btn30, Btn31, Btn32, Btn33, Btn34, Num);

struct UiButtonTypes {
    // None: touch switched off and greyed.
    ENUM(eState, None = -1, Down, DownIdle, Off, OffIdle, Exit, Num);
    ENUM(eAction, None, Down, Exit, OnClick, Num);
    ENUM(eAnimState, None, OnClick, Num);
    using StateHandler = std::function<void(eState previous, eState next)>;
};

struct UiButtonAnimeEventArgs {
    UiButtonAnimeEventArgs(eUiBtnType type, int32_t caller) : btnType(type), id(caller) {}
    virtual ~UiButtonAnimeEventArgs() = default;
    eUiBtnType BtnType() const { return btnType; }
    operator eUiBtnType() const {
        return btnType;
    }  // so that a method may just take the type: Late(this, &Form::Pressed)
    int32_t Id() const { return id; }

    eUiBtnType btnType;
    int32_t id;  // as the screen gave it with the callback
};
struct UiButtonAnimeInitLayoutEventArgs : UiButtonAnimeEventArgs {
    UiButtonAnimeInitLayoutEventArgs(eUiBtnType type, ::Layout* of, TexUVListManager* uv, int32_t caller)
        : UiButtonAnimeEventArgs(type, caller), layout(of), uvMan(uv) {}
    ::Layout* Layout() const { return layout; }
    TexUVListManager* UvMan() const { return uvMan; }

    ::Layout* layout;
    TexUVListManager* uvMan;
};
struct UiButtonAnimeUpdateEventArgs : UiButtonAnimeEventArgs {
    UiButtonAnimeUpdateEventArgs(eUiBtnType type, UiButtonTypes::eState state, int32_t caller)
        : UiButtonAnimeEventArgs(type, caller), stat(state) {}
    UiButtonTypes::eState Stat() const { return stat; }

    UiButtonTypes::eState stat;
};

// [this](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) { … }
using UiButtonHandler = std::function<void(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args)>;

// What the part root of a layout tells.
class UiMenuBase;
struct UiMenuEventArgs {
    virtual ~UiMenuEventArgs() = default;
};
struct UiMenuInitLayoutEventArgs : UiMenuEventArgs {
    UiMenuInitLayoutEventArgs(::Layout* of, TexUVListManager* uv, int32_t caller) : layout(of), uvMan(uv), id(caller) {}
    ::Layout* Layout() const { return layout; }
    TexUVListManager* UvMan() const { return uvMan; }
    int32_t Id() const { return id; }

    ::Layout* layout;
    TexUVListManager* uvMan;
    int32_t id;
};
using UiMenuHandler = std::function<void(UiMenuBase* sender, const UiMenuEventArgs& args)>;
