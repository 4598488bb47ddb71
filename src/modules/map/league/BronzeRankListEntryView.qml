import QtQuick

RankListEntryView { medal: medals[3] }
