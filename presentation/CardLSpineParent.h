#pragma once
#include "presentation/CharactorDrawBase.h"

class GameUiSpine;

// Stands where a large card's model stands, and finds the points of its skeleton by their names.
class CardLSpineParent : public SpineParentBase {
public:
    void SetSpineObject(GameUiSpine* spineObj);
    SkelBone* GetNode(const std::string& node_name) const override { return GetSpineBone(node_name); }
    SkelSlot* GetSlot(const std::string& slot_name) const override { return GetSpineSlot(slot_name); }
    SkelBone* GetSpineBone(const std::string& node_name) const;
    SkelSlot* GetSpineSlot(const std::string& slot_name) const;
    SkelPose* GetSpineSkeleton() const;
    void Update() override { Follow(); }

    Ref<GameUiSpine> m_SpineObject;

private:
    void Follow();
};
