#pragma once
#include "framework/screen/FormBase.h"
#include "framework/screen/ResBase.h"
#include "framework/screen/UiButtonTypes.h"

class AbsoluteLayout;
class GameUiObject;

// The rows of a list, each with what glows in its button.
class GlowingRowsRes : public ResBase {
public:
    ENUM(MODE, LOAD, WAIT, END);
    GlowingRowsRes() { JobAdd(&GlowingRowsRes::ResExec); }
    void Setup(const std::string& path, int32_t num);
    bool IsReady() override { return m_mode == MODE::END; }
    void Destroy() override;
    std::vector<Ptr<GameUiObject>> m_UiObject, m_EffectObj;

private:
    void ResExec();
    MODE m_mode = MODE::LOAD;
};

// One of them. All glow in step with the first.
class GlowingRow : public FormBase {
public:
    ENUM(MODE, INIT, BTN_INIT, IDLE, LOOP);
    GlowingRow() { JobAdd(&GlowingRow::JobExec); }
    void SetActive(bool active) override;
    void Play(const char* from, const char* to);
    GameUiObject* UiObject() const { return m_UiObject; }

    template <class Rows>
    static void LoopAnimStartKeySync(const Rows& rows) {
        const float time = rows.front()->BtnAnimTime();
        for (auto& row : rows) {
            if (!row->IsShown()) return;
            row->BtnAnimLoopSet(time);
        }
    }
    std::function<void()> LoopAnimStartKeySyncFunc;

protected:
    // inOut: the view with which the row comes and goes.
    void SetParts(Ptr<GameUiObject> row, Ptr<GameUiObject> effect, const std::string& inOut);
    virtual void InitButtons() = 0;  // their callbacks and texts
    void Loop();
    Ptr<GameUiObject> m_UiObject, m_EffectObject;

private:
    void JobExec();
    bool IsShown() const;
    float BtnAnimTime() const;
    void BtnAnimLoopSet(float time);  // from there on
    Ref<AbsoluteLayout> m_BtnAnimAbs;
    MODE m_Mode = MODE::INIT;
    bool m_LoopAnimSetFlg = false;
};
