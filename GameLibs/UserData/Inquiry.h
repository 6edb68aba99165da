#pragma once

#include "GameLibs/Core/HttpConnection.h"

// The player has a question to the makers: the server notes that one is coming, then the device's
// browser opens the form for it.
class Inquiry
{
public:
    // `fields` goes along with the request.
    void begin(const std::string& fields = {});
    // Poll once a frame: true when the form is open, or the server has declined the inquiry.
    bool check();

private:
    Exchange _registration{{.path = "/inquiry/regist.php", .tag = "_Inquiry_", .awaited = false}};
};
