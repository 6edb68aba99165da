#pragma once

#include "Classes/Status/Union/UnionScreen.h"

// The union's hub: search, members, applications, presents, invitations and cheers.
class UnionMenu : public UnionScreen
{
public:
    void init() override;
    void proc() override { beginDayIfDue(); }

private:
    bool offersPresents() const;
};
