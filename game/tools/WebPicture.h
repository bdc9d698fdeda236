#pragma once
#include "engine/ui/Image.h"

// Fetches a picture from the event's resources for the image beside it. One that can't be fetched leaves the one
// before.
class WebPicture : public Component {
public:
    void Show(const std::string& address); // "": nothing changes

private:
    Routine Download(std::string address);

    std::unique_ptr<Sprite> m_Picture;
};
