// How an effect sends out its particles: a name and settings for each kind of them, from back to front.
//
//     coins   sprites=[coin]  length=0.3
//             bursts=[0:12]                   # 12 particles at second 0; rate=20 would send 20 a second
//             from=30                         # out of a circle of this radius; "60,20" is a box
//             life=0.7..1.1  speed=300..600  toward=50..130  gravity=0,-1200
//             size=40..60  turn=0..360  spin=-180..180
//             grow=[0:0.2 0.2:1 1:0.6]        # times the size, from birth (0) to end (1)
//             tint=[0:#ffffff 0.8:#ffffff 1:#ffffff00]  colors=[#ffd65c #ffffff]
//
// Ranges are written low..high, or as one number.
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/animation/KeyTrack.h"
#include "engine/assets/Asset.h"
#include "engine/core/Math.h"
#include "engine/data/Value.h"

namespace Engine {

class Sprite;
struct AssetFile;
template <class T>
class Fields;

struct Range {
    float Low = 0, High = 0;
    float At(float part) const { return Low + (High - Low) * part; }
};
ENGINE_TEXT_FORM(Range);

class ParticleData final : public Asset {
public:
    struct Emitter {
        std::string Name;
        std::vector<std::shared_ptr<const Sprite>> Sprites;  // each particle takes one by chance
        float Length = 1;  // for how many seconds particles are sent, or the length of a loop
        bool Loops = false;
        float Rate = 0;
        std::vector<std::pair<float, int>> Bursts;  // seconds from the start, and number of particles

        Vec2 From;  // half the size of the shape that particles come from
        bool IsBox = false;
        Range Life{1, 1}, Speed, Toward{90, 90};  // seconds, units a second, degrees
        Vec2 Gravity;
        float Drag = 0;  // in each second the speed falls to exp(-Drag) of itself
        Range Size{30, 30}, Turn, Spin;
        Range Sway;          // how far particles swing to both sides, once a second
        Range Tumble;        // turns per second about the particle's own upright axis
        bool Stays = false;  // particles don't follow when the effect moves
        float Glow = 0;      // 0 covers what lies behind, 1 only adds light to it
        KeyTrack Grow, Tint;
        std::vector<Color> Colors;  // each particle takes one by chance, multiplied with its tint

        static void Describe(Fields<Emitter>& f);
    };

    std::vector<Emitter> Emitters;

    static std::shared_ptr<const Asset> Read(const AssetFile& file);
};

}  // namespace Engine
