#include "features/home/HomeFade.h"

void HomeFade::Initialize() { NotBuilt("HomeFade::Initialize"); }
void HomeFade::Release() { NotBuilt("HomeFade::Release"); }
void HomeFade::FadeIn() { NotBuilt("HomeFade::FadeIn"); }
void HomeFade::FadeOut() { NotBuilt("HomeFade::FadeOut"); }
bool HomeFade::IsFading() {
    NotBuilt("HomeFade::IsFading");
    return {};
}
bool HomeFade::IsDispFade() {
    NotBuilt("HomeFade::IsDispFade");
    return {};
}
