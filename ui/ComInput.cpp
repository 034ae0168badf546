#include "ui/ComInput.h"

ComInput* ComInput::Create() {
    if (!m_Instance) m_Instance = New<ComInput>();
    return m_Instance;
}
void ComInput::InitStart() { NotBuilt("ComInput::InitStart"); }
void ComInput::ContUpdate() { NotBuilt("ComInput::ContUpdate"); }
bool ComInput::ChkAndroidBackKey() const {
    NotBuilt("ComInput::ChkAndroidBackKey");
    return {};
}
