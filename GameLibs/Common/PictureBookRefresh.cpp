#include "GameLibs/Common/PictureBookRefresh.h"

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/UserData/UserData.h"

namespace {

constexpr char HTTPCONNECT_TAG_PICTURE_BOOK_CHECK_COUNT[] = "_PictureBookCheckConnect_";

// Where the connecting bar holds for each wait, in percent.
constexpr float kMonstersMark = 15;
constexpr float kEquipmentMark = 45;
constexpr float kCountMark = 75;
constexpr float kEventsMark = 85;
constexpr float kMailMark = 95;

void readCount(const Reply& reply)
{
    _UserPictureBookData& book = UserData::getInstance().pictureBook.pictureBookState;
    book.pendingRewards.clear();
    for (const Row& reward : reply.listed()) {
        if (reward.number(1) <= 0) continue;  // a garbled record has no kind
        book.pendingRewards.push_back({reward.number(0), reward.number(1), reward.number(2)});
    }
}

}  // namespace

void pictureBookConnect(const engine::Object* screen, std::function<void()> done)
{
    UserPictureBook& book = UserData::getInstance().pictureBook;
    UserMail& mail = UserData::getInstance().mail;
    EventArchive& events = GameData::getInstance().allEvents;

    connecting(screen)
        .reload(book, kMonstersMark)
        .then([&book] { book.createUserWeaponGetLog(); })
        .until([&book] { return book.checkUserWeaponGetLog(); }, kEquipmentMark)
        .ask({.path = "/user_picture_book/check_count.php",
              .tag = HTTPCONNECT_TAG_PICTURE_BOOK_CHECK_COUNT,
              .reply = Content::counted(3, 3),
              .pays = true},
             readCount, kCountMark)
        .then([&events] { events.createEventDataDamy(); })
        .until([&events] { return events.checkEventAllRequestDataDamy(); }, kEventsMark)
        .reload(mail, kMailMark)
        .then(std::move(done));
}
