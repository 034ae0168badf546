#include "ui/SpinePool.h"

void SpinePool::SpineObj::Push(eCategory, SceneObject*, SceneObject*) { NotBuilt("SpineObj::Push"); }
SceneObject* SpinePool::SpineObj::Pop(eCategory, SceneObject*) {
    NotBuilt("SpineObj::Pop");
    return {};
}
void SpinePool::SpineObj::Release(eCategory) { NotBuilt("SpineObj::Release"); }
void SpinePool::Create() { MakeKept("SpinePool"); }
void SpinePool::ReleaseAll() { NotBuilt("SpinePool::ReleaseAll"); }
SceneObject* SpinePool::GetTemplate(const std::string&, const std::string&) {
    NotBuilt("SpinePool::GetTemplate");
    return {};
}
bool SpinePool::isLoading() {
    NotBuilt("SpinePool::isLoading");
    return {};
}
void SpinePool::SetRegulateParam(int32_t, int32_t) { NotBuilt("SpinePool::SetRegulateParam"); }
void SpinePool::ResetRegulateParam() { NotBuilt("SpinePool::ResetRegulateParam"); }
void SpinePool::Regulate() { NotBuilt("SpinePool::Regulate"); }
