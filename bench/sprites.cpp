// The engine's overhead in drawing moving, rotated sprites whose pictures alternate.
// The bare loop may sort its quads by picture, which a game can't.
#include <array>
#include <cmath>
#include <cstdio>

#include "bench/Bench.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr int kFrames = 100;
constexpr int kSprites = 2000;
constexpr int kPictures = 20;
constexpr int kSide = 16;  // pixels

struct Place
{
    Vec position;  // in points
    float degrees;
};

Place placeOf(int sprite, int frame)
{
    return {{static_cast<float>((sprite * 7 + frame) % 320),
             static_cast<float>((sprite * 11 + frame * 2) % 480)},
            static_cast<float>((sprite + frame * 3) % 360)};
}

Pixels picture(int number)
{
    const Pixels pixels = makePixels(kSide, kSide);
    SDL_FillRect(pixels.get(), nullptr, 0x80000000 + 0x0c0b0d * static_cast<unsigned>(number));
    return pixels;
}

double withEngine()
{
    Screen screen;
    const Ref<Node> scene = startScene();

    std::vector<Ref<Texture>> textures;
    for (int i = 0; i < kPictures; ++i) {
        textures.push_back(make<Texture>("", picture(i), 2.0f, [i] { return picture(i); }));
    }
    std::vector<Node*> sprites;
    for (int i = 0; i < kSprites; ++i) {
        sprites.push_back(scene->add(Sprite::create(textures[i % kPictures])));
    }
    int frame = 0;
    const double time = milliseconds(kFrames, [&] {
        ++frame;
        for (int i = 0; i < kSprites; ++i) {
            const Place place = placeOf(i, frame);
            sprites[i]->setPosition(place.position);
            sprites[i]->setRotation(place.degrees);
        }
        screen.draw();
    });
    director().reset();
    return time;
}

void addQuad(std::vector<SDL_Vertex>& corners, const Place& place)
{
    constexpr SDL_Color kPlain{255, 255, 255, 255};
    const float x = place.position.x * 2;
    const float y = 960 - place.position.y * 2;
    const float cosine = std::cos(radians(place.degrees)) * kSide / 2;
    const float sine = std::sin(radians(place.degrees)) * kSide / 2;
    const SDL_Vertex upperLeft{{x - cosine + sine, y - sine - cosine}, kPlain, {0, 0}};
    const SDL_Vertex upperRight{{x + cosine + sine, y + sine - cosine}, kPlain, {1, 0}};
    const SDL_Vertex lowerRight{{x + cosine - sine, y + sine + cosine}, kPlain, {1, 1}};
    const SDL_Vertex lowerLeft{{x - cosine - sine, y - sine + cosine}, kPlain, {0, 1}};
    corners.insert(corners.end(),
                   {upperLeft, upperRight, lowerRight, upperLeft, lowerRight, lowerLeft});
}

double bare()
{
    const Offscreen screen;
    SDL_Renderer* renderer = SDL_CreateRenderer(screen.window, -1, 0);
    std::array<SDL_Texture*, kPictures> textures{};
    for (int i = 0; i < kPictures; ++i) {
        textures[i] = SDL_CreateTextureFromSurface(renderer, picture(i).get());
        SDL_SetTextureScaleMode(textures[i], SDL_ScaleModeLinear);
    }
    int frame = 0;
    std::vector<SDL_Vertex> corners;
    const double time = milliseconds(kFrames, [&] {
        ++frame;
        SDL_RenderClear(renderer);
        for (int number = 0; number < kPictures; ++number) {
            corners.clear();
            for (int i = number; i < kSprites; i += kPictures) {
                addQuad(corners, placeOf(i, frame));
            }
            SDL_RenderGeometry(renderer, textures[number], corners.data(),
                               static_cast<int>(corners.size()), nullptr, 0);
        }
        SDL_RenderPresent(renderer);
        screen.finish();
    });
    SDL_DestroyRenderer(renderer);
    return time;
}

}  // namespace

int main()
{
    const auto [engine, loop] = bestInTurns(withEngine, bare);
    std::printf("sprites: %.2f times a bare loop (%.2f ms, %.2f ms)\n", engine / loop, engine,
                loop);
}
