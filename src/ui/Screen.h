// A page of which one at a time is open, and how to reach it. Every screen is one.
//
//     class MailboxPage : public Screen<MailboxPage> {
//     public:
//         static constexpr std::string_view source = "pages/MailboxPage";
//         std::string folder;
//         void OnInit() override { ... }
//     };
//     MailboxPage::OpenPage()->folder = "gifts";              // OnInit finds the folder set
//     if (MailboxPage::Instant) MailboxPage::Instant->...     // the one that is open
//
// A screen that is opened with more than that has an OpenPage of its own, which calls this one first.
#pragma once
#include "ui/Page.h"

template <class T> class Screen : public Page {
public:
    // The one that is there, hidden ones included, or none.
    static inline engine::Ref<T> Instant;

    // Opens it. One that is open already stays, and its OnInit runs again: that has to set all that may have changed.
    static T* OpenPage() {
        if (!Instant || Instant->isDontDestroyOnClose) return OpenAnew();
        Instant->onInit();
        return Instant.Get();
    }
    // The same, but one that is open closes first, so that the page begins as it was authored.
    static T* OpenAnew() { return dynamic_cast<T*>(Page::Open(T::source)); }
    // For what is there once for everybody, like an alert: opened only when there is none.
    static T* GetOrOpen() { return Instant ? Instant.Get() : T::OpenPage(); }

    void Opened() override { Instant = static_cast<T*>(this); }  // by whatever name it was opened
};
