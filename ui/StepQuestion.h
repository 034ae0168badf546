#pragma once
#include "ui/Ask.h"

// A question within a step machine: asked in the step's first frame, and again should something else close it
// unanswered. Nobody else hears the answer.
//
//   const eUiBtnType answer = m_Question.Cont(count, {.text = ComMes(common_ResumeBattle)});  // count: the step's
//   frames so far if (answer == eUiBtnType::None) break;
class StepQuestion {
public:
    eUiBtnType Cont(int32_t count, const Question& question) {
        return Cont(count, [&](GameUiDialogMain&) { ShowQuestion(question); });
    }
    template <class Window>
    requires std::is_invocable_v<Window&, GameUiDialogMain&> eUiBtnType Cont(int32_t count, Window window) {
        if (count == 0) m_State = std::make_shared<State>();
        if (m_State && !std::exchange(m_State->asked, true)) {
            window(*GameUiDialogMain::Instance());
            GameUiDialogMain::Instance()->SetAnswer([state = std::weak_ptr(m_State)](eUiBtnType answer) {
                if (auto asker = state.lock()) *asker = {answer != eUiBtnType::None, answer};
            });
        }
        return m_State ? m_State->answer : eUiBtnType::None;
    }

private:
    struct State {
        bool asked = false;
        eUiBtnType answer = eUiBtnType::None;
    };
    std::shared_ptr<State> m_State;
};
