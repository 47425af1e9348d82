// A page of which one at a time is open, and how to reach it. Most screens are one.
//
//     class MailboxPage : public Screen<MailboxPage> {
//     public:
//         static constexpr std::string_view source = "pages/MailboxPage";
//         std::string folder;
//         void OnInit() override { ... }
//     };
//     MailboxPage::OpenPage()->folder = "gifts";    // OnInit finds the folder set
#pragma once
#include "ui/Page.h"

template <class T> class Screen : public Page {
public:
    // Opens it. One that is open already stays and begins anew.
    static T* OpenPage() {
        if (m && !m->isDontDestroyOnClose) m->onInit();
        else m = dynamic_cast<T*>(Open(T::source));
        return m.Get();
    }
    // The one that is there, opened when there is none.
    static T* Instant() { return m ? m.Get() : OpenPage(); }
    // The one that is there, or none.
    static T* Find() { return m.Get(); }

private:
    static inline engine::Ref<T> m;
};
