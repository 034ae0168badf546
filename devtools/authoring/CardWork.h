#pragma once
#include "assets/UiDLTexture.h"
#include "devtools/tests/TestStacks.h"

// The large card's frame around the picture that the scene of the card's look shows.
using CardWorkRes = SpineTestResA;

class CardWorkForm : public FormBase {
public:
    ENUM(MODE, WAIT, INIT, IDLE);
    CardWorkForm() { JobAdd(&CardWorkForm::Exec); }
    void Setup(Ptr<CardWorkRes> res) { m_TestResA = std::move(res); }
    MODE m_Mode = MODE::WAIT;
    float wait_time = 0;

private:
    void Exec();
    void Init();
    Ptr<CardWorkRes> m_TestResA;
    Ptr<UiDLTexture> m_NameTexture = New<UiDLTexture>();
};

class CardWorkMenu : public MenuBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    Ptr<CardWorkRes> m_CardWorkRes;
};

class CardWorkMenuStack : public TestStackOf<void, TestMenuOf<CardWorkMenu>> {};
