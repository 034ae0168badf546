#pragma once
#include <map>

#include "engine/base/Base.h"

class Camera;
class GameEventScriptSpineInfo;
class GameUiEventScriptMain;

// The characters on the stage of a story scene. Who does not speak stands in the dark.
class GameUiEventScriptChara {
public:
    static constexpr int32_t OBJ_CHARA_MAX = 25;

    explicit GameUiEventScriptChara(GameUiEventScriptMain& main) : m_Main(main) {}
    void WorkInit();

    void ContCharaTextureLoad(int32_t slot, int32_t id);
    void ContCharaSpineLoad(int32_t slot, int32_t model, int32_t code, int32_t fullId, bool motionStop);
    // These answer false while the character's model is not there.
    bool SetCharaPos(int32_t id, int32_t position, int32_t motionInit);
    bool SetCharaAnime(int32_t id, int32_t anime, float scale);  // anime: of GameEventScriptDefine::m_CharaAnimType
    bool SetSpineSkin(int32_t id, int32_t skin, const std::string& name);
    void SetSpineAnim(int32_t id, int32_t action, const std::string& name, const std::string& next);
    void SetDispFlag(int32_t id, bool flag);
    bool GetDispFlag(int32_t id) const;
    void CharaPriority(int32_t id, const std::string& text);  // "UP", "DOWN"
    void CharaPriorityUp(const std::vector<int32_t>& list);
    void SetCharaLayerPriority(int32_t) {}
    void SetCharaInEffect(int32_t frame);
    void ContCharaDispUpdate();  // once a frame

    GameEventScriptSpineInfo* Find(int32_t id) const;
    const std::map<int32_t, Ptr<GameEventScriptSpineInfo>>& SpineChara() const { return m_SpineChara; }
    void SetCamera(Camera* camera);

private:
    struct Slot {
        int32_t id = -1, anime = -1;
    };
    void SendSpineAnim(int32_t id, int32_t anime);

    GameUiEventScriptMain& m_Main;
    std::vector<Slot> m_CharaObjData = std::vector<Slot>(OBJ_CHARA_MAX);
    std::map<int32_t, Ptr<GameEventScriptSpineInfo>> m_SpineChara;  // by slot
};
