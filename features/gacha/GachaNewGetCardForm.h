#pragma once
#include "game/BackKey.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class ParamChara;
class UiDLTexture;

// What a new character says: two lines a page, typed sign by sign.
class GachaGreeting {
public:
    static constexpr float CHAR_RENDER_INTERVAL = 0.03f, NEXT_MESSAGE_INTERVAL = 0.5f;
    explicit GachaGreeting(std::string_view text = {});
    ENUM(eTap, NOTHING, CHANGED, OVER);  // OVER: all of it has been read
    eTap Tap();
    bool Advance(float sec);  // whether more can be read now
    bool IsTyping() const { return m_Shown < m_Length; }
    std::string Shown() const;

private:
    void Turn();
    std::vector<std::string> m_Lines;
    size_t m_Next = 0;
    std::string m_Page;
    int32_t m_Shown = 0, m_Length = 0;
    float m_Typed = 0, m_Rest = 0;  // seconds: since the last sign, until a tap counts
};

// The place where they introduce themselves: the harbour at night, the light out of which they step, the message
// window.
class GachaNewGetCardRes : public HomeResBase {
public:
    static constexpr int32_t NEW_GET_BG_ID = 402;
    void ContLoad() override;
    bool IsResReady() override;
    void ContInit() override;
    void Destroy() override;
    int32_t m_BgId = NEW_GET_BG_ID;
    Ptr<GameUiObject> m_BackObj, m_CharObj, m_UiObject, m_MesTouchObj, m_MesNextObj, m_MesSkipObj;

private:
    Ptr<UiDLTexture> m_BgTexture;
};

class GachaNewGetCardForm : public HomeForm<GachaNewGetCardRes> {
public:
    void SetNewGetData(const ParamChara& chara);  // steps forward and begins to speak
    void StepBack();
    bool IsCharaAnimStop() const;
    bool IsReady() const { return m_StepMain == eStepMain::CONT_WAIT; }
    void ContInitStart() override;
    void ContWaitMain() override;

    std::function<void()> MessageEndFunc, SkipFunc;

private:
    void NextMessage();
    void Skip();
    GachaGreeting m_Greeting;
    BackKey m_BackKey;
    bool m_Speaks = false;
};
