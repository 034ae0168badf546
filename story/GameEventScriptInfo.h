/*
 * Keeps what a story scene shows and how far each piece has loaded. A GameEventScriptResBase loads
 * one layout; a GameEventScriptResInfo says which layout, how many of it and whether it loops, and
 * holds the loaders. Backlog lines and effects each have such an info and pass through phases that
 * the menu moves on. A choice stands apart: it holds its answers, its result and its time limit.
 */
#pragma once
#include "framework/screen/ResBase.h"
#include "ui/GameUiObject.h"

class GameEventScriptFormEffect;
class GameEventScriptFormLog;

// Loads one layout of a story scene.
class GameEventScriptResBase : public ResBase {
public:
    using AnchorPosition = GameUiObject::AnchorPosition;
    ENUM(MODE, INIT, LOAD, WAIT, END);

    GameEventScriptResBase();
    Ptr<GameEventScriptResBase> Setup(const std::string& path, AnchorPosition anc = AnchorPosition::CENTER_CENTER);
    Ptr<GameEventScriptResBase> Setup(Ptr<GameUiObject> obj);  // it is loaded already
    Ptr<GameEventScriptResBase> Setup(int32_t bgid);           // the effect over a background; negative: the light
    bool IsReady() override { return m_mode == MODE::END; }
    void Destroy() override;
    GameUiObject* UiObject() const { return m_UiObject; }
    const std::string& LayoutPath() const { return m_LayoutPath; }
    PROPERTY(bool, IsAsyncInit, m_IsAsyncInit)

private:
    void ResExec();

    std::string m_LayoutPath;
    Ptr<GameUiObject> m_UiObject;
    // Set by GameEventScriptMenu::LoadAsyncWait(), so that a late layout is handed over once.
    bool m_IsAsyncInit = false;
    MODE m_mode = MODE::LOAD;
    AnchorPosition m_Anchor = AnchorPosition::CENTER_CENTER;
};

// The elements of one layout. Copies share them.
class GameEventScriptResInfo {
public:
    using List = std::vector<Ptr<GameEventScriptResBase>>;
    GameEventScriptResInfo() = default;
    GameEventScriptResInfo(std::string path, int32_t num, bool loop = false)
        : m_Path(std::move(path)), m_Num(num), m_Loop(loop) {}
    const std::string& Path() const { return m_Path; }
    int32_t Num() const { return m_Num; }
    bool Loop() const { return m_Loop; }
    // Const guards the pointer, not the list: elements can be added through a const info, and
    // copies that share the list see them.
    List& ResList() const { return *m_ResList; }
    // Gives this copy a list of its own; other copies keep the old one.
    void NewResList() { m_ResList = std::make_shared<List>(); }
    // Null past the end of the list, and for an element that has no object yet.
    GameUiObject* Object(size_t index = 0) const {
        return index < m_ResList->size() ? (*m_ResList)[index]->UiObject() : nullptr;
    }
    // Looks at the first element alone. That fits infos with one element; for a layout loaded five
    // times, GameEventScriptFormBase::IsInit() asks each.
    bool IsReady() const { return !m_ResList->empty() && m_ResList->front()->IsReady(); }

private:
    std::string m_Path;
    int32_t m_Num = 0;
    bool m_Loop = false;
    // Made at once, so that ResList() has a list to give before the first element is added.
    std::shared_ptr<List> m_ResList = std::make_shared<List>();
};

// What a story scene shows with a layout and a form that its menu makes.
class GameEventScriptInfoBase : public Object {
public:
    ENUM(eResPhase, INIT, WAIT, IDLE, NUM);
    explicit GameEventScriptInfoBase(GameUiObject* parent) : m_Parent(parent) {}
    GameUiObject* Parent() const { return m_Parent; }
    PROPERTY(bool, IsInit, m_IsInit)
    PROPERTY(eResPhase, ResPhase, m_ResPhase)
    GameEventScriptResInfo m_ResInfo;

private:
    bool m_IsInit = false;
    Ref<GameUiObject> m_Parent;
    // INIT: no layout asked for yet; WAIT: it is loading; IDLE: its form has been made.
    eResPhase m_ResPhase = eResPhase::INIT;
};

// One line of the backlog.
class GameEventScriptLogInfo : public GameEventScriptInfoBase {
public:
    GameEventScriptLogInfo(std::string name, std::string text, GameUiObject* parent)
        : GameEventScriptInfoBase(parent), m_Name(std::move(name)), m_Text(std::move(text)) {}
    const std::string& Name() const { return m_Name; }
    const std::string& Text() const { return m_Text; }
    Ref<GameEventScriptFormLog> m_Form;

private:
    std::string m_Name, m_Text;
};

// Rain, snow, smoke and the like.
class GameEventScriptEffectInfo : public GameEventScriptInfoBase {
public:
    GameEventScriptEffectInfo(int32_t type, int32_t depth, int32_t pos_x, int32_t pos_y, GameUiObject* parent)
        : GameEventScriptInfoBase(parent),
          m_Type(type),
          m_Depth(depth),
          m_PosX(static_cast<float>(pos_x)),
          m_PosY(static_cast<float>(pos_y)) {}
    int32_t Type() const { return m_Type; }
    int32_t Depth() const { return m_Depth; }
    float pos_x() const { return m_PosX; }
    float pos_y() const { return m_PosY; }
    Ref<GameEventScriptFormEffect> m_Form;  // none until its layout is there
    std::vector<std::string> m_AnimName;
    bool m_Loop = false;

private:
    int32_t m_Type, m_Depth;
    float m_PosX, m_PosY;
};

// A choice of a script.
class GameEventScriptSelectInfo {
public:
    // Adds the frame's time on each call, so a second call in one frame would shorten the limit.
    // The time must exceed the limit, not just reach it.
    bool TimeUp();  // once a frame; when time is over the last answer is taken
    const std::vector<std::string>& Text() const { return m_SelectText; }
    float Limit() const { return m_Limit; }
    // A negative value means no limit. A new limit counts from zero again.
    void SetLimit(float seconds) {
        m_Limit = seconds;
        m_Timer = 0;
    }

    std::vector<std::string> m_SelectText;
    std::vector<int32_t> m_Point;
    // -1: no answer yet.
    int32_t m_Result = -1;
    float m_Timer = 0;

private:
    float m_Limit = -1;
};
