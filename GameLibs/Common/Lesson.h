#pragma once

#include <functional>
#include <vector>

#include "GameLibs/Common/Dialog.h"
#include "GameLibs/Common/TutorialPopup.h"
#include "engine/Sprite.h"

// A card that announces a gift of the tutorial, or the tutorial's end. The screen credits the gift.
struct LessonCard
{
    enum Kind { Stones, Gold, Items, Title, End };

    Kind kind;
    int amount = 0;  // of stones or gold
};
// The gift of an Items card.
struct LessonItem
{
    unsigned id;
    int count;
};
inline constexpr LessonItem kLessonItems[] = {{200101, 2}, {200102, 1}};
// The gift of a Title card.
inline constexpr unsigned kLessonTitleId = 1;

// Builds a card on the popup's background picture.
engine::Ref<engine::Sprite> createLessonCard(const LessonCard& card);

// One step of the tutorial, over the screen that it explains: the talk of its topic, the topic's
// pages, the cards with one press each, and the wait for the server behind the connecting popup.
//
//     addLesson({.topic = Topic::Workshop,
//                .cards = {{LessonCard::Stones, 1}},
//                .report = [this] { connectTutorialMain(TutorialData::Market); },
//                .finish = [this] { addStoneNum(_user.me, 1); }},
//               kLessonZ, [this] { showMenu(); });
//
// SubScene::addLesson() also removes the lesson at its end; a screen that leaves instead adds a
// Lesson itself. The lesson blocks all touches. Characters and curtain are left to the screen.
class Lesson : public engine::Layer
{
public:
    // The functions may capture the screen: they are only called while the lesson is its child.
    struct Plan
    {
        Topic topic;  // also the number of the tutorial talk
        std::vector<LessonCard> cards = {};
        bool battle = false;  // over the tall stage; the battle does its own fade at the start

        // Tells the server. Called when the pages close, as the first card appears.
        std::function<void()> report = {};
        // Polled once a frame after the last card.
        std::function<bool()> isReported = {};
        // Called once, when the server has replied.
        std::function<void()> finish = {};
    };

    explicit Lesson(Plan plan);

private:
    void pagesClosed();
    void showCard(std::size_t index);

    const Plan _plan;
    Dialog* _dialog;
};
