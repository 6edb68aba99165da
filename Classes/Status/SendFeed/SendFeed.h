#pragma once

#include "Classes/Status/SendFeed/PostScreen.h"

// Recommends the game on a social service, or leads to a review in the store, which brings stones
// once for each version.
class SendFeed : public PostScreen
{
public:
    void init() override;

private:
    struct Review
    {
        bool isFirst = false;
        int stones = 0;
    };

    void showReviewButton();
    void pushAppstore();
    void checkAppstoreRequestData(const Reply& reply);
    void viewReviewPopup() const;

    engine::Menu* _reviewMenu = nullptr;
    Review _review;  // as the server has replied
};
