#pragma once
#include "framework/screen/JobBase.h"
#include "ui/GameUiSpine.h"

// A character on a screen, loaded and then put into its named place by a job of that screen.
class EventUiSpine : public Object {
public:
    void Create(int32_t spineId, std::string spineDispId, int32_t renderingId = 1);  // each on a screen has its own
    void InitLoadJob(JobBase& screen);                                               // steps it until it stands
    void ExecLoad();
    bool IsReady() const { return m_IsReady; }
    GameUiSpine* SpineObj() const { return m_SpineObj; }
    void Release();

private:
    int32_t m_SpineId = 0;
    std::string m_SpineDispId;
    bool m_IsReady = false;
    Ptr<GameUiSpine> m_SpineObj;
};
