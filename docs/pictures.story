# The README's pictures: tests/drive --shots docs/pictures docs/pictures.story
display 800 450
seed 9
scene "main menu"
maxout 1
battle 5 1
play onbossfight == 1 900
play hydropumpduration > 0 60
play 2
shot boss.png

restart
seed 11
scene "main menu"
maxout 0
battle 0 0
play vorlptsphase == 3 600
play 1.7
shot street.png

restart
seed 7
scene "main menu"
maxout 6
set vorlused 6
set vorlpts[6] 4000
scene upgrade
run 1
click btntamafeed
run 1.4
shot den.png

restart
seed 7
scene "main menu"
maxout 2
battle 7 2
play mountainduration > 0 60
play 1.3
shot hollow.png
