#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/GameLoop.h"
#include "engine/device/MainWindow.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshCollider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/render/TrailRenderer.h"
#include "engine/scene/ScenePlayer.h"

namespace {
struct Frame : testing::Test {
    void SetUp() override {
        if (!MainWindow::OpenOffScreen(64, 32)) GTEST_SKIP() << "no OpenGL ES here";
    }
    void TearDown() override { GameLoop::Shutdown(); }

    Camera* AddCamera(float depth, uint32_t layers, eCameraClear clear) {
        Camera* camera = SceneObject::Create("camera")->Add<Camera>();
        camera->m_Orthographic = true, camera->m_OrthographicSize = 1;
        camera->m_Depth = depth, camera->m_CullingMask = layers, camera->m_Clear = clear;
        return camera;
    }
    MeshRenderer* AddQuad(int32_t layer, const Color& color, Vec3 at, float size = 4, const char* shader = "Plain") {
        SceneObject* object = SceneObject::Create("quad");
        object->SetLayer(layer);
        object->SetLocalPosition(at);
        object->SetLocalScale(size);
        return object->Add<MeshRenderer>([&](MeshRenderer& renderer) {
            renderer.m_Mesh = Mesh::Quad();
            renderer.m_SharedMaterials = {std::make_shared<Material>(shader)};
            renderer.m_SharedMaterials[0]->SetColor(color);
        });
    }
    Color32 Middle() {
        GameLoop::Frame(0.03);
        return Graphics::ReadScreen().pixels[16 * 64 + 32];
    }
};
const Color RED{1, 0, 0, 1}, GREEN{0, 1, 0, 1}, BLUE{0, 0, 1, 1};

TEST_F(Frame, KeepsItsShapeBetweenBars) {
    AddCamera(0, 1, eCameraClear::COLOR)->m_BackgroundColor = RED;
    Screen::SetShapes(1, 1);
    EXPECT_EQ(Middle(), Color32(RED));
    EXPECT_EQ(Screen::Window(), (Rect{-16, 0, 64, 32}));
    const ImageData seen = Graphics::ReadScreen();
    for (int32_t x : {15, 48}) EXPECT_EQ(seen.pixels[size_t(x)].r, 0);
    for (int32_t x : {16, 47}) EXPECT_EQ(seen.pixels[size_t(x)].r, 255);
    Screen::SetShapes(0.001f, 1000);
}

TEST_F(Frame, DrawsByCameraDepthThenSortingThenDistance) {
    AddCamera(10, 2, eCameraClear::DEPTH);
    AddCamera(0, 1, eCameraClear::COLOR);
    auto* far = AddQuad(0, RED, {0, 0, 20});
    AddQuad(0, GREEN, {0, 0, 10});
    EXPECT_EQ(Middle(), Color32(GREEN));  // the nearer one
    far->m_SortingOrder = 1;
    far->m_SharedMaterials[0]->SetShader(Shader::Add([] {
        Shader shader;
        shader.m_Name = "Test/Over", shader.m_DepthTest = false;
        return shader;
    }()));
    EXPECT_EQ(Middle(), Color32(RED));
    auto* top = AddQuad(1, BLUE, {0, 0, 50});
    EXPECT_EQ(Middle(), Color32(BLUE));
    top->Owner()->SetLayer(5);  // no camera sees it
    EXPECT_EQ(Middle(), Color32(RED));
}

TEST_F(Frame, BlendsLikeTheMaterialSays) {
    AddCamera(0, 1, eCameraClear::COLOR)->m_BackgroundColor = {0.2f, 0.4f, 0.6f, 1};
    auto* quad = AddQuad(0, {1, 1, 1, 0.5f}, {0, 0, 5});
    auto near = [](Color32 a, int r, int g, int b) {
        return std::abs(a.r - r) < 3 && std::abs(a.g - g) < 3 && std::abs(a.b - b) < 3;
    };
    EXPECT_TRUE(near(Middle(), 153, 179, 204));
    quad->m_SharedMaterials[0]->SetShader(Shader::Find("PlainAdd"));
    EXPECT_TRUE(near(Middle(), 179, 230, 255));
    quad->m_SharedMaterials[0]->SetColor({0, 0, 0, 1});
    quad->m_SharedMaterials[0]->SetShader(Shader::Find("PlainMultiply"));
    EXPECT_TRUE(near(Middle(), 0, 0, 0));
}

TEST_F(Frame, StencilConfinesWhatIsDrawnIntoATexture) {
    auto target = std::make_shared<RenderTexture>(16, 16);
    Camera* camera = AddCamera(0, 1, eCameraClear::COLOR);
    camera->m_Target = target;
    camera->m_BackgroundColor = {0, 0, 0, 0};
    Shader fill;
    fill.m_Name = "Test/Fill", fill.m_ColorWrite = false, fill.m_StencilReference = 1,
    fill.m_StencilPass = eStencilOp::REPLACE;
    Shader::Add(fill);
    fill.m_Name = "Test/Open", fill.m_StencilReference = 0;
    Shader::Add(fill);
    Shader inside;
    inside.m_Name = "Test/Inside", inside.m_StencilCompare = eCompare::EQUAL;
    Shader::Add(inside);
    AddQuad(0, {}, {0, 0, 230}, 2, "Test/Fill");
    AddQuad(0, {}, {-0.5f, -0.5f, 220}, 1, "Test/Open");
    AddQuad(0, RED, {0, 0, 219}, 2, "Test/Inside");
    GameLoop::Frame(0.03);
    auto pixels = target->Pixels();
    EXPECT_EQ(pixels[2 * 16 + 2], Color32(RED));
    EXPECT_EQ(pixels[12 * 16 + 12].a, 0);
    EXPECT_EQ(pixels[2 * 16 + 12].a, 0);
}

TEST_F(Frame, OnlyAChangedShaderIsBuiltAnew) {
    Shader shader;
    shader.m_Name = "Test/Again";
    const uint32_t first = Shader::Add(shader)->m_Version;
    EXPECT_EQ(Shader::Add(shader)->m_Version, first);
    shader.m_Fragment = "vec4 Shade() { return color; }";
    EXPECT_NE(Shader::Add(shader)->m_Version, first);
}

TEST_F(Frame, CamerasTurnPointsAndBack) {
    for (bool flat : {true, false}) {
        Camera* camera = AddCamera(0, 1, eCameraClear::COLOR);
        camera->m_Orthographic = flat;
        camera->Owner()->SetLocalPosition({3, 2, 1});
        camera->Owner()->SetLocalEuler({10, 20, 30});
        Vec3 point{4, 3, 9}, seen = camera->WorldToScreen(point);
        EXPECT_LT((camera->ScreenToWorld(seen) - point).Length(), 1e-3f);
        Ray ray = camera->ScreenRay(seen.XY());
        EXPECT_LT(Cross(ray.direction, point - ray.origin).Length(), 1e-2f);
        EXPECT_GT(Dot(ray.direction, point - ray.origin), 0);
    }
}

TEST_F(Frame, ParticlesLiveAndEnd) {
    auto data = std::make_shared<ParticleData>();
    data->loop = false, data->duration = 0.5f, data->rate = 20, data->bursts = {{0, 5}, {0.25f, 3}};
    data->lifeMin = data->lifeMax = 1;
    SceneObject* object = SceneObject::Create("sparks");
    auto* sparks = object->Add<ParticleSystem>([&](ParticleSystem& one) { one.m_Data = data; });
    sparks->Simulate(0.5f);
    EXPECT_NEAR(sparks->ParticleCount(), 18, 1);
    EXPECT_TRUE(sparks->IsAlive());
    sparks->Simulate(1.1f);
    EXPECT_FALSE(sparks->IsAlive());
    sparks->Play();
    sparks->Simulate(0.1f);
    EXPECT_GE(sparks->ParticleCount(), 5);
    sparks->Stop();
    EXPECT_TRUE(sparks->IsAlive());  // the living ones finish
    sparks->Clear();
    EXPECT_FALSE(sparks->IsAlive());
}

TEST_F(Frame, RaysHitTheNearestThatIsShown) {
    Camera* camera = AddCamera(0, 1, eCameraClear::COLOR);
    camera->m_Orthographic = false;
    auto* far = AddQuad(0, RED, {0, 0, 20}, 12);
    auto* near = AddQuad(0, RED, {0, 0, 10}, 2);
    far->Owner()->Add<MeshCollider>();
    auto* collider = near->Owner()->Add<MeshCollider>();
    Ray ray = camera->ScreenRay({32, 16});
    RayHit hit = CastRay(ray, 100);
    EXPECT_EQ(hit.collider, collider);
    EXPECT_NEAR(hit.distance, 10 - camera->m_Near, 1e-3f);
    EXPECT_EQ(CastRay(ray, 5).collider, nullptr);
    EXPECT_EQ(CastRay(ray, 100, 2).collider, nullptr);
    EXPECT_EQ(CastRay(camera->ScreenRay({38, 16}), 100).collider, far->Get<MeshCollider>()) << "beside the small one";
    near->Owner()->SetActive(false);
    EXPECT_EQ(CastRay(ray, 100).collider, far->Get<MeshCollider>());
}

TEST_F(Frame, TrailsFollowAndFade) {
    AddCamera(0, 1, eCameraClear::COLOR);
    SceneObject* ball = SceneObject::Create("ball");
    auto* trail = ball->Add<TrailRenderer>([](TrailRenderer& one) { one.m_Time = 0.5f, one.m_WidthEnd = 0.5f; });
    for (float x : {-1.0f, -0.5f, 0.0f, 0.5f, 1.0f}) {
        ball->SetLocalPosition({x, 0, 5});
        GameLoop::Frame(0.03);
    }
    EXPECT_GT(Graphics::ReadScreen().pixels[16 * 64 + 32].r, 200);
    EXPECT_EQ(Graphics::ReadScreen().pixels[2 * 64 + 32].r, 0);
    for (int i = 0; i < 20; ++i) GameLoop::Frame(0.03);
    EXPECT_LE(trail->PointCount(), 1);  // where it stands
}
}  // namespace
