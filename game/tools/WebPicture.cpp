#include "game/tools/WebPicture.h"
#include "game/online/EventResources.h"

COMPONENT(WebPicture);

void WebPicture::Show(const std::string& address)
{
    if (!address.empty())
        Start(Download(address));
}

Routine WebPicture::Download(std::string address)
{
    Answer<WebAnswer> answer = co_await EventResources::GetPicture(address);
    auto picture = Sprite::FromFile(answer.value.body);
    if (!picture)
        co_return Log::Error("Error: no picture at {}", address);
    Object().Get<Image>()->SetSprite(picture.get());
    m_Picture = std::move(picture);
}
