#pragma once

#include <string>

#include "GameLibs/GameData/Places.h"
#include "tests/Classes/NewMonster.h"

// The whole game, with the steps that tests of the summon share.
class SummonGame : public WholeGame
{
public:
    static constexpr char kDraw[] = "/gacha/gacha.php";

    // The world may offer more guests than those of slot 1, on pages before all others.
    explicit SummonGame(const Start& start = {}) : WholeGame(start)
    {
        world.change("settings/7", [](standin::Table& guests) {
            std::erase_if(guests, [](const standin::Row& offer) { return offer[6] != "1"; });
        });
    }

    void offerList() { world.set("summon-rules", "catalogue", 0); }
    // Every summon brings one of these monsters, given as "id:weight_id:weight".
    void offerOnly(const std::string& monsters)
    {
        world.change("summons", [&monsters](standin::Table& offers) {
            for (standin::Row& offer : offers) {
                offer[2] = monsters;
            }
        });
    }

    // Adds a monster to the server's world, once the game has been launched: 9104 is like 104, but
    // has a picture of its own.
    static constexpr char kNewIcon[] = "image/character/icon/9105.png";
    void addNewMonster()
    {
        constexpr std::size_t kPicture = 3;
        ::addNewMonster(*this, 104, 9104);
        world.set("master/2", {0, 9104}, kPicture, 9105);
        server.spoil("/resource/download/download.txt",
                     {.body = savedFile("download.txt").value() + kNewIcon + "\n"});
        server.spoil(std::string("/resource/download/") + kNewIcon,
                     {.body = savedFile("image/character/icon/104.png")});
    }

    // Starts the game, and enters the summon by the footer.
    void enter(Place entry = place::kSummonMonsterCatalog)
    {
        start(place::kHome);
        reenter(entry);
    }
    void reenter(Place entry = place::kSummonMonsterCatalog)
    {
        tap("footerButton3.png");
        waitFor(entry);
    }
    void flickToNextPage()
    {
        const float y = find("bannerArrow.png").y;
        drag({230, y}, {90, y});
        step(10);
    }
    // Presses a button of the confirmation, and watches the animation up to its result page.
    void draw(const std::string& button)
    {
        tap(button);
        pressStart();
        waitFor("returnButton.png");
    }
    // The start button never stands still, so it is pressed by its place.
    void pressStart()
    {
        waitFor("召喚する！");
        tap(find("召喚する！"));
    }
    // The icons of monsters on the screen.
    int icons() const { return sees("iconBase1.png") + sees("iconBase2.png"); }
};
