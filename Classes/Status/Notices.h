#pragma once

#include "Classes/Status/StatusScreen.h"
#include "Classes/Status/StatusVisit.h"

// The server's notices, the newest on top. The player comes from home and returns there.
class InfoList : public StatusScreen
{
public:
    explicit InfoList(StatusVisit& visit) : _visit(visit) {}
    void init() override;

private:
    void openNotice(std::size_t index);

    StatusVisit& _visit;
};

// The base of the two screens that show the chosen notice.
class NoticeScreen : public StatusScreen
{
public:
    explicit NoticeScreen(StatusVisit& visit) : _visit(visit) {}
    void init() final;

private:
    virtual void showNotice(const Infomation::InfoData& notice) = 0;

    const StatusVisit& _visit;
};

// A notice that characters tell in speech balloons.
class InfoDetail : public NoticeScreen
{
public:
    using NoticeScreen::NoticeScreen;

private:
    void showNotice(const Infomation::InfoData& notice) override;
};

// A notice as a plain page of text.
class BugInfo : public NoticeScreen
{
public:
    using NoticeScreen::NoticeScreen;

private:
    void showNotice(const Infomation::InfoData& notice) override;
};
