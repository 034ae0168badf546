/*
 * Declares the pitcher's flip-book, steered by static requests and read through a few queries.
 */
#pragma once
#include <map>

#include "framework/sys/Singleton.h"

class Renderer;
class Texture;

// The pitcher, a flip-book of drawings, thirty a second.
class DiruzorOrizivPitcher : public BCSingleton<DiruzorOrizivPitcher> {
public:
    ENUM(eMode, Prepare, Play, StopForPrepare);
    static constexpr int32_t THROW_TIMING_FRAME_NUM = 62;  // the ball leaves his hand
    static void Prepare();
    static void Play();
    // Without a pitcher the answer is true, so a throw does not wait for him.
    static bool IsThrowTiming() { return !Instance() || Instance()->m_IsThrowTiming; }
    // A request still waiting already counts as not playing.
    bool IsPlaying() const { return m_Mode == eMode::Play && !m_StopReq && !m_PlayReq; }
    float UntilThrow() const;  // seconds
    void Start() override;
    void Update() override;
    // Show changes nothing until this is set.
    Ref<Renderer> m_Pitcher;

private:
    void Show(int32_t frame);
    std::map<int32_t, std::shared_ptr<Texture>> spriteList;
    eMode m_Mode = eMode::Prepare;
    bool m_PlayReq = false, m_StopReq = false, m_IsThrowTiming = false;
    int32_t m_SpriteCount = 0, m_SpriteIndex = 0;
    float m_TotalTime = 0;
};
