#pragma once

#include <string>
#include <vector>

#include "Classes/Status/StatusScreen.h"
#include "Classes/Status/StatusVisit.h"

// The categories of the help that comes with the application.
class HelpList : public StatusScreen
{
public:
    explicit HelpList(StatusVisit& visit) : _visit(visit) {}
    void init() override;

private:
    void pushMenuButton(int category);

    StatusVisit& _visit;
};

// The topics of one category.
class HelpList2 : public StatusScreen
{
public:
    explicit HelpList2(StatusVisit& visit) : _visit(visit) {}
    void init() override;

private:
    struct Topic
    {
        int number;
        std::string title;
    };
    void initHelpData();
    void openTopic(std::size_t index);

    StatusVisit& _visit;
    std::vector<Topic> _topics;
};

// The text of one topic.
class HelpDetail : public StatusScreen
{
public:
    explicit HelpDetail(StatusVisit& visit) : _visit(visit) {}
    void init() override;

private:
    const StatusVisit& _visit;
};
