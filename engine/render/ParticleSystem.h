#pragma once
#include "engine/base/Record.h"
#include "engine/render/Renderer.h"

// A value that changes over a time of 0 to 1: straight between its keys, which stand in order. No keys: always 1.
struct ValueCurve {
    struct Key {
        float time = 0, value = 1;
        void each(auto&& f) { f("time, value", time, value); }
    };
    std::vector<Key> keys;
    void each(auto&& f) { f("keys", keys); }
    float At(float time) const;
};
struct ColorCurve {
    struct Key {
        float time = 0, r = 1, g = 1, b = 1, a = 1;
        void each(auto&& f) { f("time, r, g, b, a", time, r, g, b, a); }
    };
    std::vector<Key> keys;
    void each(auto&& f) { f("keys", keys); }
    Color At(float time) const;
};

// Where particles begin, around the object: they fly away from its middle, those of CONE towards y, from a disc across
// it, within `angle` degrees.
ENUM(eParticleShape, POINT, CIRCLE, SPHERE, BOX, CONE);

// Everything about a particle system, as it stands in a file. Of two values one in between is drawn for each particle.
struct ParticleData {
    float duration = 5, delay = 0;
    bool loop = true, playOnStart = true, prewarm = false;
    float rate = 10;  // particles a second
    struct Burst {
        float time = 0;
        int32_t count = 0;
        void each(auto&& f) { f("time, count", time, count); }
    };
    std::vector<Burst> bursts;
    int32_t maximum = 1000;

    int32_t shape = eParticleShape::CONE;
    float radius = 1, angle = 25, width = 1, height = 1;

    float lifeMin = 5, lifeMax = 5, speedMin = 5, speedMax = 5, sizeMin = 1, sizeMax = 1;
    float turnMin = 0, turnMax = 0, spinMin = 0, spinMax = 0;  // degrees, degrees a second
    ColorCurve::Key colorMin, colorMax;                        // their times do not matter
    float gravity = 0, drag = 0;  // units a second squared, downwards; part of the speed lost in a second
    ValueCurve sizeOverLife, speedOverLife;
    ColorCurve colorOverLife;

    bool world = false;             // particles stay where they are when the object moves
    float stretch = 0;              // lengthens them along their way, in seconds of it
    int32_t columns = 1, rows = 1;  // the texture holds so many pictures, shown one after another over the life
    void each(auto&& f) {
        f("duration, delay, loop, playOnStart, prewarm, rate", duration, delay, loop, playOnStart, prewarm, rate);
        f("bursts, maximum, shape, radius, angle, width, height", bursts, maximum, shape, radius, angle, width, height);
        f("lifeMin, lifeMax, speedMin, speedMax, sizeMin, sizeMax", lifeMin, lifeMax, speedMin, speedMax, sizeMin,
          sizeMax);
        f("turnMin, turnMax, spinMin, spinMax, colorMin, colorMax", turnMin, turnMax, spinMin, spinMax, colorMin,
          colorMax);
        f("gravity, drag, sizeOverLife, speedOverLife", gravity, drag, sizeOverLife, speedOverLife);
        f("colorOverLife, world, stretch, columns, rows", colorOverLife, world, stretch, columns, rows);
    }
};

// Small pictures that face the camera. Systems on the objects below are its sub-systems.
class ParticleSystem : public Renderer {
public:
    std::shared_ptr<const ParticleData> m_Data;  // set before it is added, or followed by Clear
    float m_Speed = 1;

    void Play();   // with its sub-systems
    void Stop();   // sends out no more; those that live finish
    void Clear();  // takes away all at once
    bool IsPlaying() const { return m_Emitting; }
    bool IsAlive() const;  // still sends out or has living particles, sub-systems included
    int32_t ParticleCount() const { return int32_t(m_Particles.size()); }
    void Simulate(float seconds);  // this system alone

    void Update() override;
    void OnEnable() override;
    void Draw(const Camera& camera) override;

private:
    struct Particle {
        Vec3 position, velocity;
        float age, life, size, turn, spin;
        Color color;
    };
    void Step(float seconds);
    void Emit(int32_t count);
    std::vector<Particle> m_Particles;
    float m_Time = 0, m_Owed = 0;
    bool m_Emitting = false;
    Mesh m_Mesh;
};
