// Building and drawing a screen full of outlined texts, against drawing each of them once, in one
// colour, with SDL alone.
#include <SDL_ttf.h>

#include <cstdio>
#include <string>

#include "GameLibs/Widgets/ScreenTools.h"
#include "bench/Bench.h"
#include "engine/Files.h"
#include "standin/Paths.h"

using namespace engine;

namespace {

constexpr int kTimes = 20;
constexpr int kTexts = 200;
constexpr int kOutlines = 8;
constexpr float kFontSize = 11;

// The texts differ in each round, so that no cache helps.
std::string text(int number, int time)
{
    return "モンスター" + std::to_string(number * kTimes + time);
}

SDL_Point place(int number)
{
    return {number % 5 * 64, number / 5 * 12};
}

double withEngine()
{
    Screen screen;
    const Ref<Node> scene = startScene();
    int round = 0;
    const double time = milliseconds(kTimes, [&] {
        scene->removeAll();
        for (int i = 0; i < kTexts; ++i) {
            const TextStyle style{.size = kFontSize, .vergeCount = kOutlines};
            const Vec at{static_cast<float>(place(i).x), static_cast<float>(place(i).y)};
            addLabel(*scene, text(i, round), style, at, pivot::kBottomLeft);
        }
        screen.draw();
        ++round;
    });
    director().reset();
    return time;
}

double bare()
{
    const Offscreen screen;
    SDL_Renderer* renderer = SDL_CreateRenderer(screen.window, -1, 0);
    TTF_Font* font = TTF_OpenFont(files::find(kGameFont)->c_str(), static_cast<int>(kFontSize * 2));
    int round = 0;
    const double time = milliseconds(kTimes, [&] {
        SDL_RenderClear(renderer);
        std::vector<SDL_Texture*> textures;
        for (int i = 0; i < kTexts; ++i) {
            SDL_Surface* picture =
                TTF_RenderUTF8_Blended(font, text(i, round).c_str(), {255, 255, 255, 255});
            textures.push_back(SDL_CreateTextureFromSurface(renderer, picture));
            const SDL_Rect area{place(i).x * 2, place(i).y * 2, picture->w, picture->h};
            SDL_RenderCopy(renderer, textures.back(), nullptr, &area);
            SDL_FreeSurface(picture);
        }
        SDL_RenderPresent(renderer);
        screen.finish();
        for (SDL_Texture* texture : textures) {
            SDL_DestroyTexture(texture);
        }
        ++round;
    });
    TTF_CloseFont(font);
    SDL_DestroyRenderer(renderer);
    return time;
}

}  // namespace

int main()
{
    files::setResourceFolders({paths::kResources});
    const auto [engine, loop] = bestInTurns(withEngine, bare);
    std::printf("labels: outlined %d times, %.2f times plain SDL texts (%.1f ms, %.1f ms)\n",
                kOutlines, engine / loop, engine, loop);
}
